import { addDays, dayText } from '../dates.ts';
import type { Client, Employee } from '../model.ts';
import { Dice } from './dice.ts';
import { hire } from './employees.ts';

/** The 2,000 people of a farm. All of them are new, so that they bring no years of payroll along. */
export function hireForTheSeason(today: Date, client: Client, seed: number): Employee[] {
  const dice = new Dice(seed);
  return Array.from({ length: 2000 }, (_, index) => {
    const employee = hire(dice, today, client, index + 1);
    const hired = dayText(addDays(today, -dice.between(30, 60)));
    Object.assign(employee.employment, {
      statusCode: 'A',
      statusDate: hired,
      typeCode: 'SE',
      typeDate: hired,
      jobDate: hired,
      originalHireDate: hired,
      lastHireDate: hired,
      terminationReason: '',
      rehireOkay: '',
    });
    return employee;
  });
}
