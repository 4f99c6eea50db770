/*
 * Offers a client's reports as CSV files to list, download, zip or delete. `publishedFiles` builds
 * the entries of all clients, with their contents left as functions that run on download. The
 * operations reach them through `filesOf`, which refuses any client but the caller's own, and
 * `fileOf` adds the search by id. Deleting takes an entry out of the shared array, so it lasts
 * only as long as `publishedFiles` returns that same array for a world.
 */
import { addDays, dayText, readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { billing, payTotals, type Batch } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { cents } from '../ledger/money.ts';
import { benefitPlans } from '../ledger/deductions.ts';
import { dataIn, query, Refusal, type Call, type Operations } from '../operation.ts';
import { keep } from '../world.ts';
import { zip } from './zip.ts';

/** A finished report that the provider laid out for a client. */
interface PublishedFile {
  clientId: string;
  id: string;
  name: string;
  runDate: string;
  /**
   * Decides in which of the two lists a file appears; the downloads by id take either kind.
   */
  isCostSheet: boolean;
  /**
   * Runs on download, so that listing the files builds no rows.
   */
  text: () => string;
}

type Cells = (string | number)[];

/** A register of each payroll of the last year, and what is made anew every day. */
const publishedFiles = keep((world): PublishedFile[] => {
  const { clients, employees, today } = world;
  return clients.flatMap((client) => {
    const { clientId, dbaName } = client;
    // The id joins client and name, as in `1001-Benefit Cost Sheet 2026.csv`. Names must therefore
    // differ within a client, which is why those made in series carry a year or a batch number.
    const file = (name: string, runDate: string, rows: () => Cells[], isCostSheet = false) => ({
      clientId,
      id: `${clientId}-${name}`,
      name,
      runDate,
      isCostSheet,
      text: () => csv(rows()),
    });
    // Who is in the lists is settled here, when the entries are built; the row functions keep this
    // array and read the fields of its employees later.
    const staff = employees.filter((employee) => employee.clientId === clientId);
    return [
      file(`${dbaName} Phone List.csv`, dayText(today), () => [
        ['Employee', 'Phone', 'E-Mail'],
        ...staff.map((one) => [fullName(one), one.personal.phone2, one.personal.workEmail]),
      ]),
      file(`${dbaName} Hire Dates.csv`, dayText(today), () => [
        ['Employee', 'Hired'],
        ...staff.map((one) => [fullName(one), one.employment.lastHireDate]),
      ]),
      ...[0, 1, 2].map((age) => {
        // With today in 2026 the ages 0, 1 and 2 give 2026, 2025 and 2024, and a weekly 100 is
        // shown as 100, 95 and 90.25.
        const year = today.getFullYear() - age;
        // Each year costs more than the one before.
        const cost = (amount: number) => cents(amount * 0.95 ** age);
        return file(
          `Benefit Cost Sheet ${year}.csv`,
          dayText(new Date(year, 0, 1)),
          () => [
            ['Plan', 'Employee a Week', 'Employer a Week'],
            ...benefitPlans.map(({ deductionCode, perWeek, employerPerWeek }) => [
              deductionCode,
              cost(perWeek),
              cost(employerPerWeek),
            ]),
          ],
          true,
        );
      }),
      ...clientBatches(world, client)
        .filter(({ payDate }) => readDay(payDate) > addDays(today, -365))
        .reverse()
        .map((batch) =>
          file(`Payroll Register ${batch.batchNumber}.csv`, batch.payDate, () => register(batch)),
        ),
    ];
  });
});

/**
 * The cells of a voucher must keep the order of the header, as nothing matches them by name. A
 * batch without vouchers gives the header alone.
 */
function register({ vouchers }: Batch): Cells[] {
  return [
    ['Employee', 'Voucher', 'Gross Pay', 'Deductions', 'Taxes', 'Net Pay', 'Invoiced'],
    ...vouchers.map((voucher) => {
      const { grossPay, deductions, taxes, netPay } = payTotals(voucher);
      const invoiced = billing(voucher).totalInvoice;
      const name = fullName(voucher.employee);
      return [name, voucher.voucherNumber, grossPay, deductions, taxes, netPay, invoiced];
    }),
  ];
}

/**
 * Quotes every cell and doubles the quotes inside, so that commas and line breaks stay within
 * their cell: `Smith, "Al"` becomes `"Smith, ""Al"""`. No line break follows the last row.
 */
function csv(rows: Cells[]): string {
  return rows
    .map((row) => row.map((cell) => `"${String(cell).replaceAll('"', '""')}"`).join(','))
    .join('\r\n');
}

export const publishedFileOperations: Operations = {
  clientReportsDownloadGetReports: query<{ clientId: string; startDate: string; endDate: string }>(
    (call) => {
      // Both days count. For a payroll register the day compared is its pay date.
      const [first, last] = [readDay(call.input.startDate), readDay(call.input.endDate)];
      return filesOf(call)
        .filter(({ isCostSheet }) => !isCostSheet)
        .filter(({ runDate }) => readDay(runDate) >= first && readDay(runDate) <= last)
        .map(listed);
    },
  ),

  clientBenReportDownloadsGetCostSheetsReports: query<{ clientId: string }>((call) =>
    filesOf(call)
      .filter(({ isCostSheet }) => isCostSheet)
      .map(listed),
  ),

  clientReportsDownloadGetReport: query(content),
  clientBenReportDownloadsGetCostSheetsReportData: query(content),

  clientReportsDownloadDeleteReport: query<{ clientId: string; reportId: string }>((call) => {
    // Comes before the search, so that others get this answer whether or not the report exists.
    if (!call.session.staff) throw new Refusal('Only our staff can delete reports.');
    const deleted = fileOf(call);
    const files = publishedFiles(call.world);
    // `filesOf` returns a filtered copy, so the entry has to be cut from the full array. `indexOf`
    // finds it by identity, since filtering hands on the same objects.
    files.splice(files.indexOf(deleted), 1);
    return { successMsg: 'The report has been deleted.' };
  }),

  /** Here an error is an object, not a text. */
  clientReportsDownloadGetReportsZip: dataIn<{ clientId: string; reportRefs: string[] }>((call) => {
    // Unknown ids find no file and make `chosen` shorter than the request, so one of them is
    // enough to get the error in place of a partial zip.
    const chosen = filesOf(call).filter(({ id }) => call.input.reportRefs.includes(id));
    return chosen.length === call.input.reportRefs.length
      ? { content: bytes(zip(chosen.map(({ name, text }) => ({ name, text: text() })))) }
      : { errors: [{ description: 'One of these reports no longer exists.' }] };
  }),
};

function filesOf({ input, world, client }: Call<{ clientId: string }>): PublishedFile[] {
  if (input.clientId !== client.clientId) throw new Refusal('You have no access to this client.');
  return publishedFiles(world).filter((file) => file.clientId === client.clientId);
}

function fileOf(call: Call<{ clientId: string; reportId: string }>): PublishedFile {
  const file = filesOf(call).find(({ id }) => id === call.input.reportId);
  if (!file) throw new Refusal('We could not find this report.');
  return file;
}

function listed({ id, name, runDate }: PublishedFile) {
  return { id, name, runDate };
}

function content(call: Call<{ clientId: string; reportId: string }>) {
  const { id, name, text } = fileOf(call);
  // The text is encoded as UTF-8 first, so one character can take several numbers: `é` goes out as
  // -61 and -87.
  return { id, name, data: bytes(Buffer.from(text())) };
}

/** Bytes travel as signed numbers: 128 to 255 as -128 to -1. */
function bytes(buffer: Buffer): number[] {
  // `Int8Array` converts the buffer element by element and wraps what does not fit: 200 becomes
  // 200 - 256 = -56.
  return Array.from(new Int8Array(buffer));
}
