/*
 * Shows pays as debits and credits on the accounts of a client, and offers the batches and sort
 * codes to choose from. For the report, each client's payments are split by place and turned into
 * postings, one row for each. The rows are then narrowed by account, put in order of name if
 * asked, and handed to `withTotals` for sorting and subtotals.
 */
import { clientEnvelope } from '../client-users.ts';
import { codes, describe } from '../codes.ts';
import { addDays, readDay } from '../dates.ts';
import { fullName, visibleClients } from '../employees/find.ts';
import { amountText, sum } from '../ledger/money.ts';
import { byPlace, paymentsBetween, paymentsOf, type Payment } from '../ledger/payments.ts';
import type { Client } from '../model.ts';
import type { Operations } from '../operation.ts';
import { batchesToReport, batchToReport } from '../payroll/runs.ts';
import { postings, type Posting } from './postings.ts';
import { report } from './report.ts';
import { withTotals, type Layout, type SortFields } from './subtotals.ts';

/**
 * The client travels with the row, because rows of several clients can be mixed and a department
 * code is described from the list of its own client.
 */
interface Row extends Payment {
  client: Client;
  posting: Posting;
}

/**
 * These codes come back as the chosen sorts, so each needs an entry under the same key in `sorts`.
 */
const sortCodes = codes(
  'CLIENT.GL.CODE GL Code',
  'DEPARTMENT Department',
  'EMPLOYEE.NAME Employee Name',
  'PAY.DATE Pay Date',
);

const sorts: Layout<Row>['sorts'] = {
  'CLIENT.GL.CODE': { name: 'GL Code', of: ({ posting }) => posting.account.join('-') },
  DEPARTMENT: { name: 'Department', of: departmentOf },
  'EMPLOYEE.NAME': { name: 'Employee Name', of: ({ voucher }) => fullName(voucher.employee) },
  'PAY.DATE': { name: 'Pay Date', of: ({ batch }) => batch.payDate },
};

/** Here a call numbers its sorts in words. */
const levels = ['One', 'Two', 'Three', 'Four'];

/**
 * The template keys stand for members such as `sortOne` and `subTotalOne`, which `sortFields`
 * renames.
 */
type Input = Partial<Record<`sort${string}`, string> & Record<`subTotal${string}`, boolean>> & {
  batchNumber?: string;
  dateStart: string;
  dateEnd: string;
  totalsOnly: boolean;
  generalLedgerCode: string;
  includeAssociatedClients?: boolean;
  combineEmployeesTogether?: boolean;
};

/** What each pay means for the accounts of the client's own books. */
export const glCodeReports: Operations = {
  clientReportGLBatchesAndSortCodes: clientEnvelope((call) => ({
    clientGlBatches: batchesToReport(call)
      .filter(({ payDate }) => readDay(payDate) > addDays(call.world.today, -365))
      .reverse()
      .map(({ batchNumber, payDate, description }) => ({
        BatchNumber: batchNumber,
        BatchDescription: `${payDate} ${description}`,
      })),
    GlSortCodes: sortCodes.map(({ code, description }) => ({
      GlSortCode: code,
      GlSortCodeDescription: description,
    })),
    deptDisplayFlag: [{ deptFlag: call.client.departments.length > 1 }],
  })),

  clientReportGLCodesDetail: report<Input>('generalCodesDetailReport', (call) => {
    const { input, world, session } = call;
    // Associated clients are those that the session can see.
    const clients = input.includeAssociatedClients ? visibleClients(world, session) : [call.client];
    const rows = clients.flatMap((client) => {
      // Batches and postings are both worked out from the call, so it has to carry the client
      // whose turn it is.
      const own = { ...call, client };
      // A batch number wins over the dates, which are then not used.
      const payments = input.batchNumber
        ? paymentsOf([batchToReport(own, input.batchNumber)])
        : paymentsBetween(batchesToReport(own), input.dateStart, input.dateEnd);
      return payments
        .flatMap(byPlace)
        .flatMap((payment) =>
          postings(own, payment.voucher).map((posting): Row => ({ ...payment, client, posting })),
        );
    });
    // An empty code is part of every account and so keeps all rows.
    const wanted = input.generalLedgerCode.trim().toUpperCase();
    // The code may stand anywhere in the joined account: '5000' finds '5000-10' as well as
    // '10-5000'.
    const chosen = rows.filter(({ posting }) => posting.account.join('-').includes(wanted));
    // Brings the rows of a person together across clients; the sort is stable, so they keep their
    // order otherwise.
    if (input.combineEmployeesTogether) {
      chosen.sort((a, b) =>
        fullName(a.voucher.employee).localeCompare(fullName(b.voucher.employee)),
      );
    }
    // With `totalsOnly` there is no function for lines, so only the one for totals is supplied.
    return withTotals(chosen, sortFields(input), {
      sorts,
      line: input.totalsOnly
        ? undefined
        : (row) => ({
            department: departmentOf(row),
            clientNumber: row.client.clientId,
            employeeName: fullName(row.voucher.employee),
            payDate: row.batch.payDate,
            voucherNumber: row.voucher.voucherNumber,
            generalLedgerCode: row.posting.account.join('-'),
            ...sides([row]),
          }),
      totals: (caption, group) => ({ employeeName: caption, ...sides(group) }),
    });
  }),
};

function departmentOf({ client, voucher }: Row): string {
  return describe(client.departments, voucher.employment.departmentCode);
}

/**
 * Turns the words into the numbers that `withTotals` reads: `sortTwo` becomes `sort2`, and
 * `subTotalTwo` becomes `subTotal2`. A level that was not sent stays undefined.
 */
function sortFields(input: Input): SortFields {
  return Object.fromEntries(
    levels.flatMap((word, index) => [
      [`sort${index + 1}`, input[`sort${word}`]],
      [`subTotal${index + 1}`, input[`subTotal${word}`]],
    ]),
  );
}

/** Debits and credits, each above zero; a side without any is empty. */
function sides(rows: Row[]) {
  // The sides are summed apart and never set off against each other: postings of 100, -30 and 20
  // give a debit of 120 and a credit of 30, not a net 90.
  const side = (sign: 1 | -1) => {
    const amount = sum(rows, ({ posting }) => Math.max(0, sign * posting.amount));
    return amount ? amountText(amount) : '';
  };
  return { debitAmount: side(1), creditAmount: side(-1) };
}
