import { clientEnvelope } from '../client-users.ts';
import { dayText } from '../dates.ts';
import { maskedSsn } from '../employees/find.ts';
import { payTotals, type Batch, type Tax, type Voucher } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { byPlace, paymentsOf } from '../ledger/payments.ts';
import { contributions } from '../ledger/retirement.ts';
import type { Call, Operations } from '../operation.ts';
import { invoicedBatch } from '../payroll/invoices.ts';
import { batchToReport } from '../payroll/runs.ts';
import { generalLedger, type Kind } from '../setup/general-ledger.ts';
import { byName } from './payroll.ts';
import { postings, together } from './postings.ts';
import { report } from './report.ts';

/** What payroll means for the client's own books. */
export const accountingReports: Operations = {
  clientReportsAccountingDownload: clientEnvelope<{ invoiceNumber: string }>((call) => {
    const { invoiceNumber } = call.input;
    const batch = invoicedBatch(call, invoiceNumber);
    const lines = together(
      paymentsOf([batch])
        .flatMap(byPlace)
        .flatMap(({ voucher }) => postings(call, voucher)),
    );
    return {
      accountingType: [
        {
          // Who hasn't set up a ledger gets what most bookkeepers can read.
          accountingTypeName: generalLedger(call.world, call.client)?.accountingSystemCode ?? 'GP',
          customDelimiter: ',',
          showCustomHeading: true,
        },
      ],
      columnNameList: customColumns,
      downloadData: lines.map(({ account, text, amount }) => ({
        transactionDate: batch.payDate,
        oTransactionDate: batch.periodEnd,
        journalType: 'GENERAL JOURNAL',
        reference: invoiceNumber,
        description: text,
        journalRef: `PR${batch.batchNumber}`,
        transactionNumber: batch.batchNumber,
        accountCount: String(lines.length),
        accountNumber: account.join(','),
        amount: amount.toFixed(2),
        batchId: batch.batchNumber,
        payPeriodEndDate: batch.periodEnd,
        glAccount: account.join('-'),
        company: call.client.dbaName,
        debit: amount > 0 ? amountText(amount) : '',
        credit: amount < 0 ? amountText(-amount) : '',
      })),
    };
  }),

  clientReportsAccountingSetupListing: report('reportData', ({ world, client }) => {
    const ledger = generalLedger(world, client);
    if (!ledger) return [];
    const lists: [list: string, kind: Kind][] = [
      ['earningsDetail', 'earningCode'],
      ['deductionsDetail', 'deductionCode'],
      ['taxDetail', 'taxCode'],
      ['otherDetail', 'otherBillingCode'],
    ];
    return lists.map(([list, kind]) => ({
      [list]: ledger[kind].map(({ code, format }) => ({
        accountCode: code,
        accountFormat: format,
      })),
    }));
  }),

  reportsCheckRegisterDownload: report<{ batchNumber: string }>('employeeInformation', (call) => {
    const batch = batchToReport(call, call.input.batchNumber);
    const ofYear = Map.groupBy(
      yearUpTo(call, batch).flatMap(({ vouchers }) => vouchers),
      ({ employee }) => employee,
    );
    const now = new Date(call.world.now());
    return batch.vouchers
      .toSorted((a, b) => byName(a.employee, b.employee))
      .map((voucher) => {
        const { employee, employment, checkNumber } = voucher;
        const isCheck = !!checkNumber || !voucher.deposits.length;
        const check = figures([voucher]);
        const year = figures(ofYear.get(employee) ?? []);
        return {
          lastName: employee.personal.lastName,
          firstName: employee.personal.firstName,
          clientId: call.client.clientId,
          reportDate: dayText(now),
          checkDate: batch.payDate,
          beginDate: batch.periodStart,
          endDate: batch.periodEnd,
          time: now.toLocaleTimeString('en-US'),
          checkNumber: checkNumber ?? voucher.voucherNumber,
          location: employment.worksiteCode,
          hours: check.hours,
          grossPay: check.gross,
          fit: check.fit,
          fica: check.fica,
          sit: check.sit,
          sdi: check.sdi,
          totalTaxes: check.taxes,
          deductions: check.deductions,
          netPay: check.net,
          directDeposit: isCheck ? '0.00' : check.net,
          '401K': check.retirement,
          ytdHrs: year.hours,
          ytdGross: year.gross,
          ytdFit: year.fit,
          ytdFICA: year.fica,
          ytdSIT: year.sit,
          ytdSDI: year.sdi,
          ytdTaxes: year.taxes,
          ytd401k: year.retirement,
          ytdDeductions: year.deductions,
          state: employee.homeAddress.stateCode,
          ssn: maskedSsn(employee),
          paidTo: `${employee.personal.firstName} ${employee.personal.lastName}`,
          checkAmount: isCheck ? check.net : '0.00',
          checkType: isCheck ? 'Check' : 'Direct Deposit',
        };
      });
  }),
};

/** The columns that a client has chosen for its own template; their order is a text. */
const customColumns = [
  ['credit', 'Credit', '10', 'Amount'],
  ['glAccount', 'Account', '2', 'Text'],
  ['transactionDate', 'Posting Date', '1', 'Date'],
  ['description', 'Memo', '3', 'Text'],
  ['debit', 'Debit', '9', 'Amount'],
].map(([columnId, columnName, columnOrder, columnFormat]) => ({
  columnId,
  columnName,
  columnOrder,
  columnFormat,
  type: columnFormat,
}));

/** The batches of its year that were paid before it, and itself. */
function yearUpTo({ world, client }: Call<unknown>, batch: Batch): Batch[] {
  const earlier = clientBatches(world, client).filter(
    ({ payDate, batchNumber }) =>
      payDate.slice(6) === batch.payDate.slice(6) &&
      Number(batchNumber) < Number(batch.batchNumber),
  );
  return [...earlier, batch];
}

/** What a check register tells of one check, or of several together. */
function figures(vouchers: Voucher[]) {
  const totals = vouchers.map(payTotals);
  const taxes = (isMeant: (tax: Tax) => boolean) =>
    sum(vouchers.flatMap((voucher) => voucher.taxes).filter(isMeant), ({ amount }) => amount);
  const retirement = vouchers
    .flatMap(({ deductions }) => deductions)
    .filter(({ deductionCode }) => contributions.some(({ code }) => code === deductionCode));
  const figures = {
    hours: sum(
      vouchers.flatMap(({ earnings }) => earnings),
      ({ hoursWorked }) => hoursWorked,
    ),
    gross: sum(totals, ({ grossPay }) => grossPay),
    fit: taxes(({ taxCode }) => taxCode === 'FIT'),
    fica: taxes(({ taxCode }) => taxCode === 'SS' || taxCode === 'MDCR'),
    sit: taxes(({ taxCode }) => taxCode.startsWith('SIT')),
    sdi: taxes(({ taxCode }) => taxCode.startsWith('SDI')),
    taxes: sum(totals, ({ taxes }) => taxes),
    deductions: sum(totals, ({ deductions }) => deductions),
    net: sum(totals, ({ netPay }) => netPay),
    retirement: sum(retirement, ({ amount }) => amount),
  };
  return Object.fromEntries(
    Object.entries(figures).map(([name, amount]) => [name, amountText(amount)]),
  ) as Record<keyof typeof figures, string>;
}
