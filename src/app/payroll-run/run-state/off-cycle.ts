import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { Roster } from './batches';

/** How often the employees of an off-cycle batch are paid, and how the back office names it. */
export const offCyclePayPeriods = {
  'Employee Assigned': 'E',
  'Weekly Off-Cycle': 'W',
  'Bi-Weekly Off-Cycle': 'B',
  'Semi-Monthly Off-Cycle': 'S',
  'Monthly Off-Cycle': 'M',
} as const;

export type OffCyclePayPeriod = keyof typeof offCyclePayPeriods;

/** The filled off-cycle form */
export interface OffCycleRoster extends Pick<
  Roster,
  'id' | 'batchNumber' | 'status' | 'statusCode' | 'cutoffDate' | 'cutoffTime' | 'payGroup'
> {
  description: string;
  location: string;
  checkDate: NgbDateStruct;
  startDate: NgbDateStruct;
  endDate: NgbDateStruct;
  frequency: OffCyclePayPeriod;
  /** Ids of those to be paid */
  employees: string[];
  payRateShow: false;
  isOffCycle: true;
}
