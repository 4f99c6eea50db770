/*
 * Opens the real dialog on an employee whose record already holds a negative deduction, types into
 * the page and applies the resulting change to the row. It shows that the lower limit of 0 holds
 * for typed amounts but not for those that came with the record.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { Saved } from '../../core/back-office/save';
import { Dialog } from '../../core/ui/dialog/dialog';
import { employee, samplePeriod, sampleProfile } from '../run-state/test-sheet';
import { deductionsOf, timesheetFrom } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import type { RowChange } from '../sheet/roster-edits';
import { OneTimeDeductions } from './one-time-deductions';

it('sends an amount below 0 back as it came, and takes no new one', async () => {
  const detailDeductionsEntry = [{ deductionCode: 'UNI', deductionAmount: '-7.50' }];
  const record = employee({ detailDeductionsEntry });
  const { deductionCodes, employees } = timesheetFrom(samplePeriod, sampleProfile, [], [record]);
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(TimesheetColumns).deductionCodes.set(deductionCodes);
  const inputs = { employee: employees[0] };
  const { result } = TestBed.inject(Dialog).open<Saved<RowChange>>(OneTimeDeductions, { inputs });
  const submit = async (advance: string) => {
    // The dialog is drawn some time after `open`, so the lookup is repeated until a second input
    // exists; `expect.fail` throws to cause the next try. The first input belongs to UNI, the
    // second to ADV.
    const field = await vi.waitFor(
      () => document.querySelectorAll<HTMLInputElement>('input')[1] ?? expect.fail(),
    );
    field.value = advance;
    field.dispatchEvent(new Event('input'));
    document.querySelector<HTMLButtonElement>('[type="submit"]')!.click();
  };

  await submit('-5');
  // One message and not two: -5 is refused, while the untouched -7.5 draws none.
  await vi.waitFor(() => expect(document.querySelectorAll('.invalid-feedback')).toHaveLength(1));
  await submit('5');
  expect(deductionsOf((await result)!.data(employees[0]))).toEqual([
    { deductionCode: 'UNI', deductionAmount: -7.5 },
    { deductionCode: 'ADV', deductionAmount: 5 },
  ]);
});
