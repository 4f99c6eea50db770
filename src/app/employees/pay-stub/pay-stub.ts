/*
 * Describes the reply for one pay stub and turns it into titled tables and a list of totals,
 * without any calls or state. payStubSections reads the flags of the header and details records,
 * then builds each table through one helper that leaves out those that are hidden or have no
 * lines. Totals and sections both name the list of the reply that they stand for, and the summary
 * dialog joins them by that name. Column fields are tied to their list by types, so a column can't
 * name a field of another list.
 */
import { filled, type Sparse } from '../../core/back-office/filled';
import type { GridColumn } from '../../core/ui/data-grid/column';
import type { PayStubTexts } from './pay-stub-source';

/**
 * Serves both as the default for a missing header and, through typeof, as the type of the record.
 * The flags are false, so without a header the sections for the year to date stay hidden.
 */
export const noHeader = {
  clientName: '',
  /** The pay statement can be had as a PDF. */
  payStubAvailable: false,
  showYtd: false,
  showHoursWorked: false,
};

/**
 * Works like noHeader. A new flag that starts as false keeps its section hidden until a reply
 * turns it on.
 */
export const noDetails = {
  checkNumber: '',
  payDate: '',
  periodStart: '',
  periodEnd: '',
  earningsTotal: '',
  deductionsTotal: '',
  taxesTotal: '',
  netPay: '',
  showErContributions: false,
  showPto: false,
  showYtdEarnings: false,
  showYtdDeductions: false,
  showYtdTaxes: false,
  showYtdErContributions: false,
};

/** One payment to an employee. Numbers come as texts; dates are "MM/DD/YYYY". */
export interface PayStubReply {
  /** One record, like the next */
  stubHeader?: (typeof noHeader)[];
  /**
   * Carries the totals as well as the flags for single sections; the lists below carry the lines.
   */
  stubDetails?: (typeof noDetails)[];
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

/**
 * A value may be a number or a text, and the two differ for zero: see amount in payStubSections.
 */
type Line<Field extends string> = Record<Field, string | number>;
/**
 * Leaves out the two records that hold flags and totals, as they are never shown as tables.
 */
type Lists = Exclude<keyof PayStubReply, 'stubHeader' | 'stubDetails'>;
/**
 * FieldOf<'stubTaxes'>, for example, is 'taxDescription' | 'taxAmount'.
 */
type FieldOf<List extends Lists> = keyof NonNullable<PayStubReply[List]>[number];

/**
 * One loose type for the lines of all lists, so that sections with different fields fit into one
 * array.
 */
type SentLine = Sparse<Line<string>>;

/** A titled table of a pay stub. */
interface PayStubSection {
  /** The list of the pay stub whose lines it shows. */
  list: keyof PayStubReply;
  title: string;
  rows: SentLine[];
  columns: GridColumn<SentLine>[];
}

/** The figures of the summary, each with the list that it sums up. */
export function payStubTotals(texts: PayStubTexts) {
  // With as const each field stays a literal name, which lets the summary look it up in the
  // details with type checking. Net pay is paired with the direct deposits, which tell where the
  // money went, while the other three totals are paired with the lines of their own kind.
  return [
    { field: 'earningsTotal', title: texts.txt_tot_earn, list: 'stubEarnings' },
    { field: 'deductionsTotal', title: texts.txt_tot_ded, list: 'stubDeductions' },
    { field: 'taxesTotal', title: texts.txt_tot_tax, list: 'stubTaxes' },
    { field: 'netPay', title: texts.txt_net_pay, list: 'stubDirectDeposit' },
  ] as const;
}

/** What there is to show of a pay stub, in the order of the paper. */
export function payStubSections(stub: Sparse<PayStubReply>, texts: PayStubTexts): PayStubSection[] {
  // A missing record or flag falls back to false, so hiding is the default.
  const { showYtd, showHoursWorked } = filled(stub.stubHeader?.[0], noHeader);
  const details = filled(stub.stubDetails?.[0], noDetails);
  const { Tax, CEarnings, TimeOff } = texts;
  // Returns a list of one section or of none, so the spread below adds nothing for a table that is
  // left out. No caller has to test for empty lists. The intersection type on columns is what
  // checks each field against the list.
  const section = <List extends Lists>(
    list: List,
    title: string,
    columns: (GridColumn<SentLine> & { field: FieldOf<List> })[],
    isShown = true,
  ): PayStubSection[] => {
    // Widened to plain lines, since the precise type depends on List. The list may also be null or
    // missing, and both count as no lines.
    const rows: SentLine[] | null | undefined = stub[list];
    return isShown && rows?.length ? [{ list, title, rows, columns }] : [];
  };
  // Because of || the number 0 and an empty text turn into null, while '0.00' is a non-empty text
  // and stays. A rate of 0 thus leaves its cell empty, but an amount of '0.00' is shown.
  const amount = <Field extends string>(field: Field, caption = texts.txt_amnt) => ({
    field,
    caption,
    format: 'currency' as const,
    // A number zero stands for "none" and stays empty; the back office writes a real zero as text.
    value: (line: SentLine) => line[field] || null,
  });
  // A long one must not push the amounts out of sight.
  const description = <Field extends string>(field: Field) => ({
    field,
    caption: CEarnings.txt_desc,
    wrap: true,
  });

  // The order here is the order on screen. Employer contributions need their own flag alone,
  // whereas time off and the four year-to-date tables need showYtd together with theirs: showPto
  // true with showYtd false shows no time off. Hours worked follow one flag of the header in both
  // earnings tables. Whether the job column shows is decided by the first earnings line. Hidden
  // columns stay in the array with visible false, so positions don't shift.
  return [
    ...section('stubDirectDeposit', texts.txt_dir_dep, [
      { field: 'depositType', caption: texts.txt_type },
      { field: 'depositAccount', caption: texts.txt_acc },
      amount('depositAmount'),
    ]),
    ...section('stubTaxWithholding', Tax.txt_tax_stat, [
      { field: 'taxAuthority', caption: Tax.txt_tax_auth },
      { field: 'withholdingStatus', caption: Tax.txt_with_hold },
      { field: 'allowances', caption: Tax.txt_allw, align: 'right' },
      amount('additionalAmount', Tax.txt_add_amt),
    ]),
    ...section('stubEarnings', CEarnings.txt_crrt_ear, [
      // Narrower than other descriptions, since a job may stand beside it.
      { field: 'earningDescription', caption: CEarnings.txt_desc, class: 'text-wrap' },
      { ...amount('earningRate', CEarnings.txt_rate), decimals: 4 },
      { field: 'earningHours', caption: CEarnings.txt_hour, align: 'right' },
      {
        field: 'earningHoursWorked',
        caption: CEarnings.txt_hor_wrk,
        align: 'right',
        visible: showHoursWorked,
      },
      amount('earningAmount'),
      {
        field: 'earningJobDescription',
        caption: CEarnings.txt_jb_desc,
        class: 'text-wrap',
        visible: !!stub.stubEarnings?.[0]?.earningJobDescription,
      },
    ]),
    ...section('stubDeductions', texts.txt_c_ded, [
      description('deductionDescription'),
      amount('deductionAmount'),
    ]),
    ...section('stubTaxes', texts.txt_c_tax, [description('taxDescription'), amount('taxAmount')]),
    ...section(
      'stubEmployerContributions',
      texts.txt_c_er,
      [description('erDescription'), amount('erAmount')],
      details.showErContributions,
    ),
    ...section(
      'stubPaidTimeOff',
      TimeOff.txt_time,
      [
        description('ptoDescription'),
        { field: 'ptoCarryOver', caption: TimeOff.txt_carry, align: 'right' },
        { field: 'ptoAccrued', caption: TimeOff.txt_acc, align: 'right' },
        { field: 'ptoUsed', caption: TimeOff.txt_used, align: 'right' },
        { field: 'ptoAvailable', caption: TimeOff.txt_avail, align: 'right' },
      ],
      showYtd && details.showPto,
    ),
    ...section(
      'stubYtdEarnings',
      texts.txt_ytd_earn,
      [
        description('ytdEarningDescription'),
        { field: 'ytdEarningHours', caption: texts.txt_hrs_unit, align: 'right' },
        {
          field: 'ytdEarningHoursWorked',
          caption: CEarnings.txt_hor_wrk,
          align: 'right',
          visible: showHoursWorked,
        },
        amount('ytdEarningAmount'),
      ],
      showYtd && details.showYtdEarnings,
    ),
    ...section(
      'stubYtdDeductions',
      texts.txt_ytd_ded,
      [description('ytdDeductionDescription'), amount('ytdDeductionAmount')],
      showYtd && details.showYtdDeductions,
    ),
    ...section(
      'stubYtdTaxes',
      texts.txt_ytd_tax,
      [description('ytdTaxDescription'), amount('ytdTaxAmount')],
      showYtd && details.showYtdTaxes,
    ),
    ...section(
      'stubYtdEmployerContributions',
      texts.txt_ytd_er,
      [description('ytdErDescription'), amount('ytdErAmount')],
      showYtd && details.showYtdErContributions,
    ),
  ];
}
