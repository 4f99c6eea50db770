/*
 * Answers two calls for a yearly report that counts staff by worksite, job and gender: one offers
 * the choices step by step, the other builds the file. The steps lead from the visible companies
 * to their worksites and then to pay periods, whose start and end texts must come back exactly as
 * given, because the file's batches are found by comparing them as strings. Who counts follows
 * from the vouchers of those batches; where they work and what they do is read from the employee
 * record. Companies named by id are looked up through clientsOf, which refuses the whole call if
 * one of them isn't visible to the user.
 */
import { clientEnvelope } from '../client-users.ts';
import { readDay } from '../dates.ts';
import { visibleClients } from '../employees/find.ts';
import { clientBatches } from '../ledger/ledger.ts';
import type { Client, Employee } from '../model.ts';
import { dataIn, Refusal, type Call, type Operations } from '../operation.ts';
import { pdf } from '../pdf.ts';
import { worksitesOf } from '../setup/worksites.ts';
import type { World } from '../world.ts';

/**
 * Which fields are read depends on the step: the state in the first, the fein in the second, the
 * company ids in the third.
 */
interface Question {
  actionType: 'STEP-1' | 'STEP-2' | 'STEP-3';
  /** Of the companies that have a worksite there. */
  stateRequested?: string;
  requestedFeinNumber?: string;
  eeoClientId?: string;
  payDataClientIds?: string[];
}

interface FileRequest {
  reportType: 'EEO1_REPORT' | 'CA_PAY_DATA_REPORT';
  reportOutputFormat: 'PDF' | 'CSV' | 'EXCEL';
  clientIds: string[];
  startDate: string;
  endDate: string;
  headquartersLocationCode: string;
  overrideUnitNumber: string;
  requestedBy: string;
}

/** What companies report to the authorities once a year about who works for them. */
export const payDataReports: Operations = {
  clientReportsGetEeo1ComponentData: clientEnvelope<Question>((call) => {
    const { actionType, payDataClientIds, eeoClientId = '' } = call.input;
    if (actionType === 'STEP-1') return companies(call);
    if (actionType === 'STEP-2') return { availableEeoLocations: locations(call) };
    // The presence of the list picks the form of the answer, not its length: an empty list still
    // answers under the "unique" name, with nothing but the unpaid day in it.
    return payDataClientIds
      ? { availableUniquePayPeriods: periods(call.world, clientsOf(call, payDataClientIds)) }
      : { availablePayPeriods: periods(call.world, clientsOf(call, [eeoClientId])) };
  }),

  /** The file itself; only when there is nobody to report, JSON. */
  clientReportsGetEEORpt_FILE: dataIn<FileRequest>(async (call) => {
    const { reportOutputFormat, startDate, endDate } = call.input;
    const clients = clientsOf(call, call.input.clientIds);
    // One flat list for all companies; counts picks each company's own people out of it again.
    const people = clients.flatMap((client) => paidIn(call.world, client, startDate, endDate));
    if (!people.length) return { successMsg: 'There are no employees to report.' };
    const rows = [
      ['Company', 'Worksite', 'Job', 'Female', 'Male', 'Employees'],
      ...clients.flatMap((client) => counts(client, people)),
    ];
    return file(reportOutputFormat, rows, call.input);
  }),
};

/** The companies that a call names, when the user may see them. */
export function clientsOf({ world, session }: Call<unknown>, clientIds: string[]): Client[] {
  const visible = visibleClients(world, session);
  // Answers in the order of the ids given, and an id named twice gives its company twice.
  return clientIds.map((id) => {
    const client = visible.find(({ clientId }) => clientId === id);
    // Unknown and invisible ids get the same answer, so it doesn't reveal which of the two it was.
    if (!client) throw new Refusal('We could not find this company.');
    return client;
  });
}

function companies({ input: { stateRequested }, world, session }: Call<Question>) {
  const clients = visibleClients(world, session).filter(
    ({ worksites }) =>
      !stateRequested || worksites.some(({ stateCode }) => stateCode === stateRequested),
  );
  // Several companies can share a fein. It is offered once, at the place of its first company.
  return {
    availableEeoClients: clients.map(company),
    availableClientFeinNumbers: [...new Set(clients.map(({ fein }) => fein))],
  };
}

function company({ clientId, legalName, dbaName, fein }: Client) {
  return {
    eeoClientId: clientId,
    eeoClientLegalName: legalName,
    eeoClientDbaName: dbaName,
    eeoClientFeinNumber: fein,
  };
}

/**
 * One fein can belong to several companies, so each worksite carries the details of its company
 * along.
 */
function locations({ input: { requestedFeinNumber }, world, session }: Call<Question>) {
  return visibleClients(world, session)
    .filter(({ fein }) => fein === requestedFeinNumber)
    .flatMap((client) =>
      worksitesOf({ world, client }).map((worksite) => ({
        ...company(client),
        eeoLocationCode: worksite.locationCode,
        eeoLocationName: worksite.locationDescription,
        eeoLocationStreetAddress: worksite.addressLine1,
        eeoLocationCity: worksite.city,
        eeoLocationState: worksite.state,
        eeoLocationZipCode: worksite.zipCode,
        eeoUnitNumber: worksite.displayEeoUnitNumber ? worksite.eeoUnitNumber : '',
      })),
    );
}

/** Those of last year's last quarter, the latest first, and a day for which nobody was paid. */
function periods(world: World, clients: Client[]) {
  // Months count from 0 in the dates below: with today in 2026 the window runs from October 1 to
  // December 31, 2025.
  const year = world.today.getFullYear() - 1;
  // A period must lie wholly inside the quarter: one from September 28 to October 11 drops out,
  // and so does one that ends on January 2.
  const batches = clients
    .flatMap((client) => clientBatches(world, client))
    .filter(
      ({ periodStart, periodEnd }) =>
        readDay(periodStart) >= new Date(year, 9, 1) &&
        readDay(periodEnd) <= new Date(year, 11, 31),
    )
    .sort((a, b) => readDay(b.periodEnd).getTime() - readDay(a.periodEnd).getTime());
  // Batches with the same two dates become one choice. A Map keeps the place of the first but the
  // value of the last, so the batch number shown is that of the last one in sorted order.
  const unique = new Map(
    batches.map((batch) => [
      `${batch.periodStart} ${batch.periodEnd}`,
      {
        batchNumber: batch.batchNumber,
        batchPariodStartDate: batch.periodStart,
        batchPeriodEndDate: batch.periodEnd,
      },
    ]),
  );
  // Added behind the real periods, so the list is never empty, even for companies without batches.
  const unpaid = {
    batchNumber: '0',
    batchPariodStartDate: `10/01/${year}`,
    batchPeriodEndDate: `10/01/${year}`,
  };
  return [...unique.values(), unpaid];
}

function paidIn(world: World, client: Client, start: string, end: string): Employee[] {
  // Compared as text, so the same day written differently, 1/1/2025 for 01/01/2025, finds nothing.
  const vouchers = clientBatches(world, client)
    .filter(({ periodStart, periodEnd }) => periodStart === start && periodEnd === end)
    .flatMap((batch) => batch.vouchers);
  // Somebody with two vouchers in the period counts once. This works by identity: the vouchers
  // have to point to the same employee object.
  return [...new Set(vouchers.map(({ employee }) => employee))];
}

/** How many women and men do each job at each worksite. */
function counts(client: Client, people: Employee[]): (string | number)[][] {
  return client.worksites.flatMap((worksite) =>
    client.jobs.flatMap((job) => {
      // The company is checked too, because people holds those of all requested companies and
      // their codes may coincide.
      const group = people.filter(
        ({ clientId, employment }) =>
          clientId === client.clientId &&
          employment.worksiteCode === worksite.code &&
          employment.jobCode === job.code,
      );
      const count = (gender: string) =>
        group.filter(({ personal }) => personal.gender === gender).length;
      // The last column is the size of the group, not the sum of these two: 3 women, 2 men and one
      // person with another entry give 3, 2 and 6.
      const [women, men] = [count('Female'), count('Male')];
      const line = [client.dbaName, worksite.description, job.description];
      return group.length ? [[...line, women, men, group.length]] : [];
    }),
  );
}

async function file(
  format: FileRequest['reportOutputFormat'],
  rows: (string | number)[][],
  request: FileRequest,
): Promise<File> {
  // Only the PDF names the period, the headquarters and who asked; the other formats hold the bare
  // table.
  if (format === 'PDF') {
    const lines = [
      `EEO-1 Component 1 Report, ${request.startDate} to ${request.endDate}`,
      `Headquarters: ${request.headquartersLocationCode} ${request.overrideUnitNumber}`,
      `Requested by ${request.requestedBy}`,
      '',
      ...rows.map((row) => row.join('   ')),
    ];
    // The PDF arrives as base64 text and has to be decoded, or the file would contain that text.
    const bytes = Buffer.from(await pdf(lines), 'base64');
    return new File([bytes], 'report.pdf', { type: 'application/pdf' });
  }
  // Loaded on demand, so a PDF request never needs the spreadsheet library.
  const { utils, write } = await import('@e965/xlsx');
  const sheet = utils.aoa_to_sheet(rows);
  if (format === 'CSV') {
    return new File([utils.sheet_to_csv(sheet)], 'report.csv', { type: 'text/csv' });
  }
  const book = utils.book_new();
  utils.book_append_sheet(book, sheet, 'Pay Data');
  // BIFF8 is the older binary Excel format; the .xls name and the type below belong to it and must
  // change with it.
  const bytes = write(book, { bookType: 'biff8', type: 'array' }) as ArrayBuffer;
  return new File([bytes], 'report.xls', { type: 'application/vnd.ms-excel' });
}
