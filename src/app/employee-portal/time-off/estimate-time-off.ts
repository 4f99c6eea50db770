/*
 * Lets the employee pick a day and shows the estimated hours for each kind of time off on it. The
 * chosen `date` becomes the text `day`, and that text drives both the request and the heading
 * above the answer. While there is no readable day, the template shows just the field.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { NgbCalendar, type NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { replyTo } from '../../core/back-office/reply';
import { DateFormatter } from '../../core/dates/date-formatter';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { DateField } from '../../core/ui/date-field/date-field';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { EmployeeCompensationPTOService, hoursText } from './employee-compensation-pto-service';

/** How much time off the employee will have on a day. */
@Component({
  selector: 'app-pto-estimate-timeoff',
  imports: [DateField, DialogFrame, Loaded],
  template: `
    <app-dialog-frame [title]="texts().title">
      <app-date-field class="mb-3" [label]="texts().txt_date" [min]="today" [(value)]="date" />
      @if (day()) {
        <ng-container *appLoaded="estimate; let data">
          @if (data.availablePtoTypeAbsenceCodes?.length) {
            <h2 class="h5">{{ texts().txt_on }} {{ day() }}</h2>
            <ul class="list-unstyled mb-0">
              @for (row of data.availablePtoTypeAbsenceCodes; track $index) {
                <li class="py-1">
                  {{ row.ptoTypeDescription }}:
                  @if (hoursText(row.availableHours); as hours) {
                    <strong>{{ hours }}</strong> {{ texts().txt_hours }}
                  } @else {
                    <strong>N/A*</strong>
                    @if (row.estimateNotAvailable) {
                      <div class="small text-body-secondary">{{ texts().txt_no }}</div>
                    }
                  }
                </li>
              }
            </ul>
          }
        </ng-container>
      }
    </app-dialog-frame>
  `,
})
export class EstimateTimeOff {
  private readonly service = inject(EmployeeCompensationPTOService);
  private readonly formatter = inject(DateFormatter);
  private readonly i18 = inject(I18);

  protected readonly texts = computed(() => this.i18.comp_timeoff_det().Estimate);
  protected readonly hoursText = hoursText;
  /**
   * The earliest day the field offers. It is read once, when the dialog is created.
   */
  protected readonly today = inject(NgbCalendar).getToday();
  /**
   * Null until a day is chosen, so no estimate is shown when the dialog opens.
   */
  protected readonly date = signal<NgbDateStruct | null>(null);
  /**
   * Tells whether what is typed can be read. Without this check, `day` could keep an earlier date
   * while the field holds something unreadable, and the old estimate would stay beside it.
   */
  private readonly entries = inject(Entries);
  /** Nothing while the field refuses what is typed. */
  protected readonly day = computed(() =>
    this.entries.areReadable() ? this.formatter.format(this.date()) || undefined : undefined,
  );
  /**
   * Follows `day`: another day asks for another estimate. An empty text from the formatter becomes
   * undefined in `day`, so that it counts as no day rather than going to the service as a date.
   */
  protected readonly estimate = replyTo(this.day, (day) =>
    this.service.getEstimateTimeOffData(day),
  );
}
