/*
 * Lists the health insurance forms of an employee and delivers one of them as a PDF. No form is
 * stored: both the list and the file work out the available years from the hire date and today.
 * The reference in the list is what the file operation expects back.
 */
import { readDay } from '../dates.ts';
import type { Client, Employee } from '../model.ts';
import { form, Refusal, type Operations } from '../operation.ts';
import { pdf } from '../pdf.ts';
import type { World } from '../world.ts';
import { employeeOf, fullName, type Named } from './find.ts';

/**
 * The reference is looked up among the forms of this employee, so one with another employee's id
 * or with a year that isn't listed is refused.
 */
const file = form<Named & { fRef: string }>(async (call) => {
  const employee = employeeOf(call);
  const found = healthForms(employee, call.world).find(({ fRef }) => fRef === call.input.fRef);
  if (!found) throw new Refusal('There is no such form.');
  const client = call.world.client(employee.clientId);
  return { Table: [{ FORM_FILE: await pdf(healthForm(client, employee, found.fYear)) }] };
});

const list = form<Named>((call) => ({
  emp1095Response: { data: healthForms(employeeOf(call), call.world) },
}));

export const taxFormOperations: Operations = {
  employeeSOAPGetW2Data: list,
  get1095W2Docs: list,
  employeeSOAPGetW2FileData: file,
  clientEmployeeDownloadW21095Doc: file,
};

/** A 1095-C for each of the last three years in which the employee worked here, newest first. */
export function healthForms({ employeeId, employment }: Employee, { today }: World) {
  // Hired in 2024 and asked in 2026, the years 2025, 2024 and 2023 are tried and the first two
  // remain. The current year is not among them, so somebody hired this year gets an empty list.
  const hired = readDay(employment.originalHireDate).getFullYear();
  return [1, 2, 3]
    .map((ago) => today.getFullYear() - ago)
    .filter((year) => year >= hired)
    .map((year) => ({
      fYear: String(year),
      tRef: '1095C',
      fRef: `${employeeId}-${year}`,
      fName: `1095-C-${year}.pdf`,
    }));
}

/** The lines of the form. */
export function healthForm({ legalName }: Client, employee: Employee, year: string): string[] {
  return [`Form 1095-C for ${year}`, `${fullName(employee)}, ${legalName}`];
}
