/*
 * Lets the user change an employee's supervisor and review dates in one dialog. One read supplies
 * the people on offer and, as the first entry of two lists, the stored supervisor and reviews,
 * from which the form's draft is derived. Saving turns the dates back into text and sends both
 * parts in one request, each with its own checksum, whichever of them was changed.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { map } from 'rxjs';
import { asRead } from '../../../core/back-office/filled';
import { informationRefuses, replyTo } from '../../../core/back-office/reply';
import { DateFormatter } from '../../../core/dates/date-formatter';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { DateField } from '../../../core/ui/date-field/date-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { joined } from '../../../core/ui/text/texts';
import { RecordChange } from '../../change-dialog/record-change';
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
   * An option shows the last name, the first name and a title code in brackets. If joining the
   * names gives an empty text, the employee id stands in, so the option still has something to
   * show.
   */
  protected readonly supervisors = computed(() =>
    codeOptions(
      this.record
        .known()
        ?.availableEmployeesList?.map(({ employeeId, lastName, firstName, titleCode }) => ({
          employeeId,
          text: joined(
            ' ',
            joined(', ', lastName, firstName) || employeeId,
            titleCode && `(${titleCode})`,
          ),
        })),
      'employeeId',
      'text',
    ),
  );
  /**
   * Just the first entry of the list counts. An empty list, or a reply that hasn't come yet, gives
   * undefined, which both the draft and `save` have to cope with.
   */
  private readonly supervisory = computed(() => this.record.known()?.employeeSupervisory?.[0]);
  private readonly reviews = computed(() => this.record.known()?.employeePerformanceReview?.[0]);

  protected readonly form = form(
    this.record.draft(() => {
      // The form holds parsed dates while the reply and the request hold text such as
      // '03/05/2024', so each date is parsed here and formatted again in `save`. An absent
      // supervisor becomes an empty text, which `missing` takes as nobody to look for.
      const reviews = this.reviews();
      return {
        supervisor: this.supervisory()?.currentSupervisorEmployeeId ?? '',
        lastPerformanceReview: this.dates.parse(reviews?.lastPerformanceReviewDate),
        nextPerformanceReview: this.dates.parse(reviews?.nextPerformanceReviewDate),
        nextPayReview: this.dates.parse(reviews?.nextPayReviewDate),
      };
    }),
  );
  /**
   * Counts as a change beside the form's dirty state, so a pick in the list is enough for
   * `hasChanges`. It is never set back here.
   */
  protected readonly isPicked = signal(false);
  /** A supervisor who is no longer on offer stays until another one is chosen. */
  protected readonly missing = computed(() => {
    const id = this.form.supervisor().value();
    // An empty id counts as offered, so someone without a supervisor gets no message. With 'E2'
    // stored and an empty list, the placeholder reads "E2 is no longer available", while the form
    // keeps 'E2' and `save` sends it.
    const isOffered = !id || this.supervisors().some(({ value }) => value === id);
    return isOffered ? '' : `${id} is no longer available`;
  });

  /**
   * An arrow function, because the template hands it to the dialog as a value and it must keep its
   * `this`.
   */
  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    // Either may be undefined for an employee who has no such record yet; its checksum is then
    // sent as 0, while a stored one is returned as it came.
    const [supervisory, reviews] = [this.supervisory(), this.reviews()];
    const change = this.form().value();
    const request = {
      employeeId,
      clientId,
      employeePerformanceReview: {
        recordChecksum: reviews?.recordChecksum ?? 0,
        ...asRead(
          {
            nextPayReviewDate: this.dates.format(change.nextPayReview),
            lastPerformanceReviewDate: this.dates.format(change.lastPerformanceReview),
            nextPerformanceReviewDate: this.dates.format(change.nextPerformanceReview),
          },
          reviews,
        ),
      },
      employeeSupervisory: {
        recordChecksum: supervisory?.recordChecksum ?? 0,
        ...asRead({ currentSupervisorEmployeeId: change.supervisor }, supervisory),
      },
    };
    return this.service.setEmployeeSupervisorChangeData(request).pipe(map(informationRefuses));
  };
}
