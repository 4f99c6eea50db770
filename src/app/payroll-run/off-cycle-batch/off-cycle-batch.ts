/*
 * Asks for the details of an off-cycle batch and creates it. The employees are loaded first and
 * offered for choice; on saving, the form's dates and employee numbers are turned into the texts
 * that the back office takes. If the answer to the creation is lost, the open off-cycle batches
 * are read along with their employees, to find out whether the batch exists after all. That
 * comparison rests on dates and people, so both sides must be written alike.
 */
import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { form, FormField, maxLength, required, validate } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { listIn } from '../../core/back-office/fate';
import { isSame } from '../../core/back-office/is-same';
import { replyTo } from '../../core/back-office/reply';
import { Sequences, type Answered } from '../../core/back-office/sequences';
import { DateFormatter } from '../../core/dates/date-formatter';
import { AlertBox } from '../../core/messages/alert-box';
import { DateField } from '../../core/ui/date-field/date-field';
import { days } from '../../core/ui/date-field/days';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { ClientEmployeePayrateService } from '../../employees/client-employee-payrate-service';
import { blankRoster, isOffCycle } from '../run-state/batches';
import { PayrollRequests, type OffCycleBatchRequest } from '../run-state/payroll-requests';

/** How often the employees are paid, and how the back office names it */
const payPeriods = [
  { value: 'E', text: 'Employee Assigned' },
  { value: 'W', text: 'Weekly Off-Cycle' },
  { value: 'B', text: 'Bi-Weekly Off-Cycle' },
  { value: 'S', text: 'Semi-Monthly Off-Cycle' },
  { value: 'M', text: 'Monthly Off-Cycle' },
];

/** Asks for a payroll outside the schedule. */
@Component({
  selector: 'app-payroll-run-off-cycle-batch',
  imports: [AlertBox, DateField, FormDialog, FormField, SelectBox, TextField],
  template: `
    <app-form-dialog
      title="New Off-Cycle Batch"
      saveText="Confirm"
      once
      [form]="form"
      [record]="null"
      [save]="save"
    >
      @if (employeeReply.message(); as message) {
        <app-alert-box [type]="message.type" [text]="message.text" [retry]="message.retry" />
      }
      <app-text-field label="Batch Description" [formField]="form.description" />
      <app-date-field label="Pay Date" [formField]="form.checkDate" />
      <div class="row g-3">
        <app-date-field
          class="col-sm-6"
          label="Period Start Date"
          [formField]="form.periodStartDate"
        />
        <app-date-field class="col-sm-6" label="Period End Date" [formField]="form.periodEndDate" />
      </div>
      <app-select-box
        label="Pay Period"
        placeholder="Select Pay Period"
        [options]="payPeriods"
        [formField]="form.frequency"
      />
      <app-select-box
        #employeeList
        label="Employees to be paid"
        multiple
        allText="Select All"
        [options]="employees()"
        counts
        [summary]="selectedText()"
        [formField]="form.employeeIds"
      />
    </app-form-dialog>
  `,
})
export class OffCycleBatch {
  private readonly clientEmployeePayrateService = inject(ClientEmployeePayrateService);
  private readonly requests = inject(PayrollRequests);
  private readonly dateFormatter = inject(DateFormatter);
  private readonly sequences = inject(Sequences);

  protected readonly payPeriods = payPeriods;
  /**
   * The source is constant: the employees depend on nothing that is chosen in this form.
   */
  protected readonly employeeReply = replyTo(
    () => true,
    () => this.clientEmployeePayrateService.getEmployeeListDetails(),
  );
  /**
   * Undefined until the reply has data, which differs from a company without employees, where the
   * list is empty.
   */
  protected readonly employees = computed(() => {
    const reply = this.employeeReply.data();
    return reply && codeOptions(reply.availableEmployees, 'employeeId', 'employeeName');
  });
  /**
   * A required query throws when it is read before the view exists. The effect below reads it only
   * after somebody has been chosen, and the form begins with nobody.
   */
  private readonly employeeList = viewChild.required<SelectBox<string>>('employeeList');

  protected readonly form = form(
    signal({
      description: '',
      checkDate: null as NgbDateStruct | null,
      periodStartDate: null as NgbDateStruct | null,
      periodEndDate: null as NgbDateStruct | null,
      frequency: null as string | null,
      employeeIds: [] as string[],
    }),
    (batch) => {
      required(batch.description);
      // The description may have at most 40 characters.
      maxLength(batch.description, 40);
      required(batch.checkDate);
      required(batch.periodStartDate);
      required(batch.periodEndDate);
      // The period can't end before it starts: the start date is the first day allowed for the end
      // date, and it moves along when the start changes.
      days(batch.periodEndDate, { first: ({ valueOf }) => valueOf(batch.periodStartDate) });
      required(batch.frequency);
      // For the star: an empty list counts as an answer.
      required(batch.employeeIds);
      // This is the check that refuses an empty list: [] gives an error of kind "required", ['E1']
      // gives none.
      validate(batch.employeeIds, ({ value }) =>
        value().length ? undefined : { kind: 'required' },
      );
    },
  );
  /**
   * Gives "0 Employees Selected", "1 Employee Selected", "2 Employees Selected".
   */
  protected readonly selectedText = computed(() => {
    const { length } = this.form.employeeIds().value();
    return `${length} Employee${length === 1 ? '' : 's'} Selected`;
  });

  constructor() {
    // With everybody chosen there is nothing left to choose.
    effect(() => {
      const { length } = this.form.employeeIds().value();
      // With three employees the list closes at the third choice. The check for a length above
      // zero matters when there are no employees: 0 would equal 0 and close a list where nobody
      // was chosen.
      if (length && length === this.employees()?.length) this.employeeList().open.set(false);
    });
  }

  /**
   * Relies on the form being valid: the frequency is asserted, not checked. The employees leave as
   * one text, so ['E1', 'E2'] becomes "E1,E2".
   */
  protected readonly save = () => {
    const { employeeIds, ...batch } = this.form().value();
    const day = (date: NgbDateStruct | null) => this.dateFormatter.format(date);
    return this.create({
      batchNumber: '',
      description: batch.description,
      checkDate: day(batch.checkDate),
      periodStartDate: day(batch.periodStartDate),
      periodEndDate: day(batch.periodEndDate),
      frequency: batch.frequency!,
      employeeIds: employeeIds.join(','),
    });
  };

  /**
   * The batch number goes out empty, so a batch whose answer was lost can't be looked up by it.
   * Batches are told apart by the numbers in the list, and the new one is recognised by its
   * content.
   */
  private create(batch: OffCycleBatchRequest) {
    return this.sequences.proven(this.requests.setPayrollOffsetBatch(batch), {
      entries: (answered) => this.created(answered),
      key: ({ batchNumber }) => batchNumber,
      // Description and frequency take no part. Both lists of people are sorted first, so E2, E1
      // matches "E1,E2". Sorting in place does no harm to the form, as both are arrays of their
      // own.
      isIt: ({ payDate, periodStartDate, periodEndDate, employeeIds }) =>
        payDate === batch.checkDate &&
        periodStartDate === batch.periodStartDate &&
        periodEndDate === batch.periodEndDate &&
        isSame(employeeIds.sort(), batch.employeeIds.split(',').sort()),
      texts: { done: '', 'not done': 'The batch was not created. Please try again.' },
    });
  }

  /** Off-cycle batches with those whom they pay: somebody else may have created one for other people. */
  private async created(answered: Answered) {
    // Without a list the result is empty of meaning rather than an empty list: [] would claim that
    // there are no such batches.
    const open = await listIn(
      answered(this.requests.getPayrollBatchListData()),
      'openTimesheetBatches',
    );
    const found = [];
    // The rows don't name their employees, so each off-cycle batch costs one more request, sent
    // one after the other.
    for (const row of open?.filter(isOffCycle) ?? []) {
      const roster = { ...blankRoster(), batchNumber: row.batchNumber!, payrollType: 'MANUAL' };
      const employees = await listIn(
        answered(this.requests.getPayrollSelectedBatchEmployeeData(roster)),
        'batchEmployeesTimeSheet',
      );
      // One unreadable batch spoils the whole answer. Leaving it out could make a batch that was
      // created look as if it were not.
      if (!employees) return undefined;
      found.push({ ...row, employeeIds: employees.map(({ employeeId }) => employeeId) });
    }
    // Passes on a list that couldn't be read as it is; otherwise gives what was found, which may
    // be [].
    return open && found;
  }
}
