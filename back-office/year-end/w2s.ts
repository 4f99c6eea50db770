import { fullName, maskedSsn, peopleOf, visibleClients } from '../employees/find.ts';
import type { Voucher } from '../ledger/batch.ts';
import { clientBatches, paymentsTo } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { paymentsOf } from '../ledger/payments.ts';
import type { Client, Employee } from '../model.ts';
import { Refusal, type Call } from '../operation.ts';
import type { World } from '../world.ts';

/** Boxes of the form, and the tax whose wages and amount stand in them. */
const boxes = [
  { tax: 'FIT', wages: '1  Wages, tips, other compensation', amount: '2  Federal income tax' },
  { tax: 'SS', wages: '3  Social security wages', amount: '4  Social security tax' },
  { tax: 'MDCR', wages: '5  Medicare wages and tips', amount: '6  Medicare tax' },
  { tax: 'SIT-', wages: '16  State wages, tips, etc.', amount: '17  State income tax' },
];

/** The company whose forms a client user asks for. */
export function companyOf({ input, world, session }: Call<{ clientId: string }>): Client {
  const found = visibleClients(world, session).find(({ clientId }) => clientId === input.clientId);
  if (session.account.userType !== 'C' || !found) throw new Refusal('There is no such client.');
  return found;
}

/** The years in which the company paid somebody, or the employee was paid, newest first. */
export function w2Years(world: World, owner: Client | Employee): string[] {
  const paid =
    'employeeId' in owner
      ? paymentsTo(world, owner).map(({ batch }) => batch)
      : clientBatches(world, owner);
  const years = new Set(paid.map(({ payDate }) => payDate.slice(6)));
  return [...years]
    .filter((year) => isIssued(world, year))
    .sort()
    .reverse();
}

/** The W-2s of a year are sent in the January after it. */
function isIssued({ today }: World, year: string): boolean {
  return Number(year) < today.getFullYear();
}

/** A few people moved before last year's W-2 was printed, and got a corrected one. */
export function isCorrected(world: World, { employeeId }: Employee, year: string): boolean {
  const wasLastYear = Number(year) === world.today.getFullYear() - 1;
  return wasLastYear && world.dice(employeeId, 'w2c').chance(0.05);
}

/** Whoever has a W-2 of the year, in the order of their names, with what was paid to them. */
export function w2Holders(world: World, client: Client, year: string): Map<Employee, Voucher[]> {
  if (!isIssued(world, year)) return new Map();
  const paid = Map.groupBy(
    paymentsOf(clientBatches(world, client).filter(({ payDate }) => payDate.endsWith(year))).map(
      ({ voucher }) => voucher,
    ),
    ({ employee }) => employee,
  );
  return new Map(
    peopleOf(world, client).flatMap((employee) => {
      const vouchers = paid.get(employee);
      return vouchers ? [[employee, vouchers]] : [];
    }),
  );
}

/** The lines of the form. Its figures are the sums of the year's pay stubs. */
export function w2(
  { legalName, fein }: Client,
  employee: Employee,
  year: string,
  vouchers: Voucher[],
  corrected: boolean,
): string[] {
  const taxes = vouchers.flatMap(({ taxes }) => taxes);
  const { address1, city, stateCode, zip } = employee.homeAddress;
  return [
    corrected
      ? `Form W-2c  Corrected Wage and Tax Statement  ${year}`
      : `Form W-2  Wage and Tax Statement  ${year}`,
    '',
    `Employer: ${legalName}, ${fein}`,
    `Employee: ${fullName(employee)}, ${maskedSsn(employee)}`,
    `${address1}, ${city}, ${stateCode} ${zip}${corrected ? ' (corrected)' : ''}`,
    '',
    ...boxes.flatMap(({ tax, wages, amount }) => {
      const lines = taxes.filter(({ taxCode }) => taxCode.startsWith(tax));
      return [
        `${wages}: $${amountText(sum(lines, (line) => line.wages))}`,
        `${amount}: $${amountText(sum(lines, (line) => line.amount))}`,
      ];
    }),
  ];
}
