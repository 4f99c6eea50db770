import { readDay } from '../dates.ts';
import type { Employee } from '../model.ts';
import { form, Refusal, type Operations } from '../operation.ts';
import { pdf } from '../pdf.ts';
import type { World } from '../world.ts';
import { employeeOf, fullName, type Named } from './find.ts';

const file = form<Named & { fRef: string }>(async (call) => {
  const employee = employeeOf(call);
  const found = forms(employee, call.world).find(({ fRef }) => fRef === call.input.fRef);
  if (!found) throw new Refusal('There is no such form.');
  const page = await pdf([
    `Form 1095-C for ${found.fYear}`,
    `${fullName(employee)}, ${call.world.client(employee.clientId).legalName}`,
  ]);
  return { Table: [{ FORM_FILE: page }] };
});

export const taxFormOperations: Operations = {
  employeeSOAPGetW2Data: form<Named>((call) => ({
    emp1095Response: { data: forms(employeeOf(call), call.world) },
  })),
  employeeSOAPGetW2FileData: file,
  clientEmployeeDownloadW21095Doc: file,
};

/** A 1095-C for each of the last three years in which the employee worked here, newest first. */
function forms({ employeeId, employment }: Employee, { today }: World) {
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
