/*
 * Lists and prints tax forms: W-2s for one employee or a company, and the employer's copies of
 * W-2s and 1095-Cs. The lists tell which years and people have forms, and the download calls turn
 * the chosen ones into one PDF. `copies` gives both kinds the same shape, so the employer's calls
 * share their code. Both ways to a PDF of forms pass through `atMost`, which limits how many are
 * made at once.
 */
import { employeeOf, fullName, peopleOf } from '../employees/find.ts';
import { healthForm, healthForms } from '../employees/tax-forms.ts';
import type { Client, Employee } from '../model.ts';
import { plain, plainRules, Refusal, shape, type Operations } from '../operation.ts';
import { pdfPages } from '../pdf.ts';
import type { World } from '../world.ts';
import { companyOf, isCorrected, w2, w2Holders, w2Years } from './w2s.ts';

const mostForms = 300;

/** W-2s and W-2cs: those of one employee, or the employer's copies of many. */
const w2Operations: Operations = {
  getDynamicW2EmpYears: plain<{
    clientId: string;
    action: 'getW2Years' | 'getW2EEs';
    employeeId?: string;
    taxYear?: string | number;
  }>((call) => {
    const { input, world } = call;
    if (input.action === 'getW2Years') {
      const owner = input.employeeId ? employeeOf(call) : companyOf(call);
      const years = w2Years(world, owner);
      // Only an employee has an `employeeId`, which tells the two kinds of owner apart. For a
      // company, one corrected person is enough to mark the year.
      const people = 'employeeId' in owner ? [owner] : peopleOf(world, owner);
      const w2cYears = years.filter((year) => people.some((one) => isCorrected(world, one, year)));
      return { results: { w2Years: years, w2cYears } };
    }
    const year = `${input.taxYear}`;
    // The map's keys come in the order of names, and filtering keeps that order in both lists.
    const people = [...w2Holders(world, companyOf(call), year).keys()];
    /** Everybody stands in one of the lists. */
    const list = (corrected: boolean) =>
      people
        .filter((employee) => isCorrected(world, employee, year) === corrected)
        .map((employee) => ({ eeId: employee.employeeId, name: fullName(employee) }));
    return { results: { w2Lists: list(false), w2cLists: list(true) } };
  }),

  getDynamicW2EmpPDFFormData: plain<{
    clientId: string;
    taxYear: string | number;
    employeeIds: string[];
    w2cFlag: boolean;
  }>(async (call) => {
    const { clientId, employeeIds, w2cFlag } = call.input;
    // The year may come as a number, but pay dates are matched by their ending, which takes text.
    const year = `${call.input.taxYear}`;
    const client = call.world.client(clientId);
    const holders = w2Holders(call.world, client, year);
    // Each id goes through `employeeOf` with the caller's own session, so a single refused id ends
    // the whole request before a page is made.
    const people = employeeIds.map((employeeId) =>
      employeeOf({ ...call, input: { employeeId, clientId } }),
    );
    return {
      response: await pdfPages(
        atMost(people).map((employee) => {
          // The map is keyed by the employee object, not by id, so this finds something only if
          // both lookups return the same object.
          const vouchers = holders.get(employee);
          if (!vouchers) throw new Refusal(`${fullName(employee)} has no W-2 of ${year}.`);
          return w2(client, employee, year, vouchers, w2cFlag);
        }),
      ),
    };
  }),
};

/** The forms of a company that it may have copies of, by the name of their kind. */
const copies = {
  W2: {
    years: w2Years,
    of: (world: World, client: Client, year: string) =>
      [...w2Holders(world, client, year)].map(([employee, vouchers]) => ({
        employee,
        // A function, so that listing people doesn't draw up their forms, and a download draws
        // them only after their number was checked.
        page: () => w2(client, employee, year, vouchers, isCorrected(world, employee, year)),
      })),
  },
  '1095': {
    // The set drops years that several employees share. Sorting the texts and reversing them puts
    // the newest first.
    years: (world: World, client: Client) => [
      ...new Set(
        peopleOf(world, client)
          .flatMap((employee) => healthForms(employee, world).map(({ fYear }) => fYear))
          .sort()
          .reverse(),
      ),
    ],
    of: (world: World, client: Client, year: string) =>
      peopleOf(world, client)
        .filter((employee) => healthForms(employee, world).some(({ fYear }) => fYear === year))
        .map((employee) => ({ employee, page: () => healthForm(client, employee, year) })),
  },
};

/** As `plain`, but a refusal lists its texts in `errorMsg`. */
const employerCopy = shape({ ...plainRules, refuse: (texts) => ({ errorMsg: texts }) });

const yearsOf = (kind: keyof typeof copies) =>
  employerCopy<{ clientId: string }>((call) => ({
    years: copies[kind].years(call.world, companyOf(call)),
  }));

const peopleWith = (kind: keyof typeof copies) =>
  employerCopy<{ clientId: string; formYear: string | number }>((call) => ({
    employeeList: copies[kind]
      .of(call.world, companyOf(call), `${call.input.formYear}`)
      .map(({ employee }) => ({
        employeeName: fullName(employee),
        employeeFormId: formId(employee),
      })),
  }));

export const taxCopyOperations: Operations = {
  ...w2Operations,
  svYEW2EmployersCopyGetYears: yearsOf('W2'),
  svYEW2EmployersCopyGetEmployeeList: peopleWith('W2'),
  svYE1095EmployersCopyGetYears: yearsOf('1095'),
  svYE1095EmployersCopyGetEmployeeList: peopleWith('1095'),
  svYE1094EmployersCopyGetYears: yearsOf('1095'),

  svYeDownloadCopies: employerCopy<{
    clientId: string;
    year: string | number;
    requestType: keyof typeof copies | '1094';
    employeeFormIds?: string;
  }>(async (call) => {
    const { requestType, employeeFormIds = '' } = call.input;
    const client = companyOf(call);
    const year = `${call.input.year}`;
    // A 1094 has no forms of its own: it is one page that counts the year's 1095s, whoever was
    // chosen.
    const forms = copies[requestType === '1094' ? '1095' : requestType].of(
      call.world,
      client,
      year,
    );
    // Without ids this holds one empty text. No form id equals it, as they all start with "F-", so
    // `atMost` refuses the request.
    const chosen = new Set(employeeFormIds.split(','));
    const pages =
      requestType === '1094'
        ? [[`Form 1094-C for ${year}`, client.legalName, `Forms 1095-C: ${forms.length}`]]
        : atMost(forms.filter(({ employee }) => chosen.has(formId(employee)))).map(({ page }) =>
            page(),
          );
    // `pdfPages` gives base64 text, which must be decoded before it becomes the content of a file.
    const file = Buffer.from(await pdfPages(pages), 'base64');
    return new File([file], `${requestType}.pdf`, { type: 'application/pdf' });
  }),
};

/**
 * Employee E10001 becomes "F-E10001". The list hands these ids out and the download compares them,
 * so both must build them here.
 */
const formId = ({ employeeId }: Employee) => `F-${employeeId}`;

/**
 * Returns the list unchanged if it holds 1 to 300 forms. Neither an empty nor a longer one gets as
 * far as drawing pages.
 */
function atMost<T>(forms: T[]): T[] {
  if (!forms.length) throw new Refusal('Please choose whose forms you need.');
  if (forms.length > mostForms) throw new Refusal(`Please choose at most ${mostForms} forms.`);
  return forms;
}
