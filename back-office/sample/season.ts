import { addDays } from '../dates.ts';
import type { Client, Employee } from '../model.ts';
import type { World } from '../world.ts';
import { hire, hiredOn } from './employees.ts';

/** The 2,000 people of a farm. All of them are new, so that they bring no years of payroll along. */
export function hireForTheSeason(world: World, client: Client): Employee[] {
  return Array.from({ length: 2000 }, (_, index) => {
    const employee = hire(world, client, index + 1);
    const daysEmployed = world.dice(employee.employeeId, 'season').between(30, 53);
    hiredOn(employee, addDays(world.today, -daysEmployed));
    Object.assign(employee.employment, {
      statusCode: 'A',
      typeCode: 'SE',
      terminationReason: '',
      rehireOkay: '',
    });
    return employee;
  });
}
