/*
 * Turns pairs of text and code into rows whose `ID` is the position as a string, from '1' for
 * Active to '7' for Terminated.
 */
import { Service } from '@angular/core';

/** The fixed vocabulary of employee status codes. */
@Service()
export class StatusServices {
  getStatusData(): { ID: string; Text: string; statusCode: string }[] {
    return [
      ['Active', 'A'],
      ["Workers' Comp", 'WC'],
      ["Workers' Comp FMLA", 'WF'],
      ['FMLA', 'F'],
      ['Leave Paid', 'LP'],
      ['Leave Unpaid', 'LU'],
      ['Terminated', 'T'],
    ].map(([Text, statusCode], index) => ({ ID: String(index + 1), Text, statusCode }));
  }
}
