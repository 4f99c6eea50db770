/*
 * Edits an employee's supervisor together with three review dates and sends them in one request.
 * The reply fills both the options of the box and the starting values of the form, so the user
 * changes what is stored instead of starting empty. The dialog gets the form, the save function
 * and a flag for changes. Supervisor and reviews are separate records in the reply, which is why
 * saving returns two checksums, one for each part.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { map } from 'rxjs';
import { informationRefuses, replyTo } from '../../core/back-office/reply';
import { DateFormatter } from '../../core/dates/date-formatter';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { DateField } from '../../core/ui/date-field/date-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { RecordChange } from '../change-dialog/record-change';
import { SupervisorChangeService } from './hr-services';

interface SupervisorReply {
  availableEmployeesList: {
    employeeId: string;
    lastName: string;
    firstName: string;
    titleCode: string;
  }[];
  employeeSupervisory: { currentSupervisorEmployeeId: string; recordChecksum: string }[];
  employeePerformanceReview: {
    lastPerformanceReviewDate: string;
    nextPerformanceReviewDate: string;
    nextPayReviewDate: string;
    recordChecksum: string;
  }[];
}

@Component({
  selector: 'app-employee-supervisor-change',
  imports: [DateField, FormField, RecordChange, SelectBox],
  template: `
    <app-record-change
      action="Supervisor Change"
      [closeAfter]="3000"
      [employee]="clientEmployee()"
      [record]="record"
      [form]="form"
      [hasChanges]="isPicked() || form().dirty()"
      [save]="save"
    >
      <app-select-box
        label="Supervisor"
        [placeholder]="missing()"
        [options]="supervisors()"
        [formField]="form.supervisor"
        (picked)="isPicked.set(true)"
      />
      <app-date-field label="Last Performance Review" [formField]="form.lastPerformanceReview" />
      <app-date-field label="Next Performance Review" [formField]="form.nextPerformanceReview" />
      <app-date-field label="Next Pay Review" [formField]="form.nextPayReview" />
    </app-record-change>
  `,
})
export class SupervisorChange {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(SupervisorChangeService);
  private readonly dates = inject(DateFormatter);

  protected readonly record = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeSupervisorChangeData<SupervisorReply>(employeeId, clientId),
  );
  /**
   * Uses the last known reply, so the options need not vanish while the record is read again. An
   * entry reads like "Diaz, Ana (MGR)"; without a title code the brackets stay empty.
   */
  protected readonly supervisors = computed(() =>
    this.record.known()?.availableEmployeesList.map((employee) => ({
      value: employee.employeeId,
      text: `${joined(', ', employee.lastName, employee.firstName)} (${employee.titleCode ?? ''})`,
    })),
  );

  protected readonly form = form(
    this.record.draft((data) => {
      // The first review is the one edited. The draft is also built without data or with an empty
      // list: the supervisor is then an empty text and the dates come from parsing an empty text.
      const [reviews] = data?.employeePerformanceReview ?? [];
      return {
        supervisor: data?.employeeSupervisory[0]?.currentSupervisorEmployeeId ?? '',
        lastPerformanceReview: this.dates.parse(reviews?.lastPerformanceReviewDate ?? ''),
        nextPerformanceReview: this.dates.parse(reviews?.nextPerformanceReviewDate ?? ''),
        nextPayReview: this.dates.parse(reviews?.nextPayReviewDate ?? ''),
      };
    }),
  );
  /**
   * Set when the user picks from the box. The dialog counts this as a change even if the form
   * itself is not dirty.
   */
  protected readonly isPicked = signal(false);
  /** A supervisor who is no longer on offer stays until another one is chosen. */
  protected readonly missing = computed(() => {
    // With E7 stored but absent from the options, the placeholder reads "E7 is no longer
    // available". The id remains the value of the field, so saving only new dates sends E7 again.
    // An empty id counts as offered and gives no message.
    const id = this.form.supervisor().value();
    const isOffered = !id || this.supervisors()?.some(({ value }) => value === id);
    return isOffered ? '' : `${id} is no longer available`;
  });

  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    // The checksums come from the reply, not from the form, so the record must have been read
    // before this runs. An empty list leaves its checksum undefined.
    const { employeePerformanceReview, employeeSupervisory } = this.record.data()!;
    const change = this.form().value();
    const request = {
      employeeId,
      clientId,
      employeePerformanceReview: {
        recordChecksum: employeePerformanceReview[0]?.recordChecksum,
        nextPayReviewDate: this.dates.format(change.nextPayReview),
        lastPerformanceReviewDate: this.dates.format(change.lastPerformanceReview),
        nextPerformanceReviewDate: this.dates.format(change.nextPerformanceReview),
      },
      employeeSupervisory: {
        recordChecksum: employeeSupervisory[0]?.recordChecksum,
        currentSupervisorEmployeeId: change.supervisor,
      },
    };
    // The reply passes through informationRefuses before the dialog gets it, so the dialog judges
    // the outcome by what that function returns or throws.
    return this.service.setEmployeeSupervisorChangeData(request).pipe(map(informationRefuses));
  };
}
