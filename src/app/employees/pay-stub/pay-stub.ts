import type { GridColumn } from '../../core/ui/data-grid/column';

/** One payment to an employee. Numbers come as texts; dates are "MM/DD/YYYY". */
export interface PayStubReply {
  /** One record, like the next */
  stubHeader?: {
    clientName: string;
    /** The pay statement can be had as a PDF. */
    payStubAvailable: boolean;
    showYtd: boolean;
    showHoursWorked: boolean;
  }[];
  stubDetails?: {
    checkNumber: string;
    payDate: string;
    periodStart: string;
    periodEnd: string;
    earningsTotal: string;
    deductionsTotal: string;
    taxesTotal: string;
    netPay: string;
    showErContributions: boolean;
    showPto: boolean;
    showYtdEarnings: boolean;
    showYtdDeductions: boolean;
    showYtdTaxes: boolean;
    showYtdErContributions: boolean;
  }[];
  stubDirectDeposit?: Line<'depositType' | 'depositAccount' | 'depositAmount'>[];
  stubTaxWithholding?: Line<
    'taxAuthority' | 'withholdingStatus' | 'allowances' | 'additionalAmount'
  >[];
  stubEarnings?: Line<
    | 'earningDescription'
    | 'earningRate'
    | 'earningHours'
    | 'earningHoursWorked'
    | 'earningAmount'
    | 'earningJobDescription'
  >[];
  stubDeductions?: Line<'deductionDescription' | 'deductionAmount'>[];
  stubTaxes?: Line<'taxDescription' | 'taxAmount'>[];
  stubEmployerContributions?: Line<'erDescription' | 'erAmount'>[];
  stubPaidTimeOff?: Line<
    'ptoDescription' | 'ptoCarryOver' | 'ptoAccrued' | 'ptoUsed' | 'ptoAvailable'
  >[];
  stubYtdEarnings?: Line<
    'ytdEarningDescription' | 'ytdEarningHours' | 'ytdEarningHoursWorked' | 'ytdEarningAmount'
  >[];
  stubYtdDeductions?: Line<'ytdDeductionDescription' | 'ytdDeductionAmount'>[];
  stubYtdTaxes?: Line<'ytdTaxDescription' | 'ytdTaxAmount'>[];
  stubYtdEmployerContributions?: Line<'ytdErDescription' | 'ytdErAmount'>[];
}

type Line<Field extends string> = Record<Field, string | number | null>;

/** A titled table of a pay stub. */
export interface PayStubSection {
  title: string;
  rows: Line<string>[];
  columns: GridColumn<Line<string>>[];
}

/** What there is to show of a pay stub, in the order of the paper. */
export function payStubSections(stub: PayStubReply): PayStubSection[] {
  const header = stub.stubHeader?.[0];
  const details = stub.stubDetails?.[0];
  const showsHoursWorked = !!header?.showHoursWorked;
  const section = <Field extends string>(
    title: string,
    rows: Line<Field>[] | undefined,
    columns: (GridColumn<Line<string>> & { field: NoInfer<Field> })[],
    isShown: boolean | undefined = true,
  ): PayStubSection[] => (isShown && rows?.length ? [{ title, rows, columns }] : []);

  return [
    ...section('Direct Deposit', stub.stubDirectDeposit, [
      { field: 'depositType', caption: 'Type' },
      { field: 'depositAccount', caption: 'Account' },
      amount('depositAmount'),
    ]),
    ...section('Tax Withholding Status', stub.stubTaxWithholding, [
      { field: 'taxAuthority', caption: 'Authority' },
      { field: 'withholdingStatus', caption: 'Status' },
      { field: 'allowances', align: 'right' },
      amount('additionalAmount', 'Additional'),
    ]),
    ...section('Current Earnings', stub.stubEarnings, [
      { field: 'earningDescription', caption: 'Description' },
      { ...amount('earningRate', 'Rate'), decimals: 4 },
      { field: 'earningHours', caption: 'Hours', align: 'right' },
      {
        field: 'earningHoursWorked',
        caption: 'Worked',
        align: 'right',
        visible: showsHoursWorked,
      },
      amount('earningAmount'),
      {
        field: 'earningJobDescription',
        caption: 'Job',
        visible: !!stub.stubEarnings?.[0]?.earningJobDescription,
      },
    ]),
    ...section('Current Deductions', stub.stubDeductions, [
      { field: 'deductionDescription', caption: 'Description' },
      amount('deductionAmount'),
    ]),
    ...section('Current Taxes', stub.stubTaxes, [
      { field: 'taxDescription', caption: 'Description' },
      amount('taxAmount'),
    ]),
    ...section(
      'Current ER Contributions',
      stub.stubEmployerContributions,
      [{ field: 'erDescription', caption: 'Description' }, amount('erAmount')],
      details?.showErContributions,
    ),
    ...section(
      'Time Off',
      stub.stubPaidTimeOff,
      [
        { field: 'ptoDescription', caption: 'Description' },
        { field: 'ptoCarryOver', caption: 'Carry Over', align: 'right' },
        { field: 'ptoAccrued', caption: 'Accrued', align: 'right' },
        { field: 'ptoUsed', caption: 'Used', align: 'right' },
        { field: 'ptoAvailable', caption: 'Available', align: 'right' },
      ],
      header?.showYtd && details?.showPto,
    ),
    ...section(
      'YTD Earnings',
      stub.stubYtdEarnings,
      [
        { field: 'ytdEarningDescription', caption: 'Description' },
        { field: 'ytdEarningHours', caption: 'Hours', align: 'right' },
        {
          field: 'ytdEarningHoursWorked',
          caption: 'Worked',
          align: 'right',
          visible: showsHoursWorked,
        },
        amount('ytdEarningAmount'),
      ],
      header?.showYtd && details?.showYtdEarnings,
    ),
    ...section(
      'YTD Deductions',
      stub.stubYtdDeductions,
      [{ field: 'ytdDeductionDescription', caption: 'Description' }, amount('ytdDeductionAmount')],
      header?.showYtd && details?.showYtdDeductions,
    ),
    ...section(
      'YTD Taxes',
      stub.stubYtdTaxes,
      [{ field: 'ytdTaxDescription', caption: 'Description' }, amount('ytdTaxAmount')],
      header?.showYtd && details?.showYtdTaxes,
    ),
    ...section(
      'YTD ER Contributions',
      stub.stubYtdEmployerContributions,
      [{ field: 'ytdErDescription', caption: 'Description' }, amount('ytdErAmount')],
      header?.showYtd && details?.showYtdErContributions,
    ),
  ];
}

/** A number zero stands for "none" and stays empty; the back office writes a real zero as text. */
function amount<Field extends string>(field: Field, caption = 'Amount') {
  return {
    field,
    caption,
    format: 'currency' as const,
    value: (line: Line<string>) => line[field] || null,
  };
}
