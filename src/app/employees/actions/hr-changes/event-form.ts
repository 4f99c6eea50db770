/*
 * Adds or changes one event of an employee. The line being changed fills the draft, and the record
 * supplies the events to choose from. Saving looks the chosen code up in those same events and
 * sends just this one line, with the keys and checksum of the record. With no line the form starts
 * empty and the event goes out as a new one.
 */
import { Component, computed, inject } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { DateField } from '../../../core/ui/date-field/date-field';
import { TextField } from '../../../core/ui/field/text-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { reasonsJoined } from '../../change-dialog/change-calls';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployeeHrEventAssignmentService } from './hr-services';

export type EventType = Sparse<{ eventCode: string; eventDescription: string }>;

export type EventLine = EventType &
  Sparse<{
    eventCodeIndex: string;
    eventEffectiveDate: string;
    eventActionDate: string;
    eventComments: string;
    eventCodeSystemType: string;
  }>;

interface EventRecord extends LineRecord<EventLine> {
  events: EventType[];
}

@Component({
  selector: 'app-event-form',
  imports: [DateField, FormField, LineFormDialog, SelectBox, TextField],
  template: `
    <app-line-form item="- Event Assignment" [of]="this" [form]="form" [save]="save">
      <app-select-box
        label="Event Code"
        placeholder="Select Event Code"
        [options]="options()"
        [formField]="form.event.code"
      />
      <app-date-field label="Event Date" [formField]="form.event.date" />
      <app-date-field label="Next Action Date" [formField]="form.nextActionDate" />
      <app-text-field label="Comment" placeholder="Enter Comment" [formField]="form.comment" />
    </app-line-form>
  `,
})
export class EventForm extends LineForm<EventLine, EventRecord> {
  private readonly service = inject(ClientEmployeeHrEventAssignmentService);
  private readonly dates = inject(DateFormatter);

  /** The company may no longer offer the event of an old line. */
  private readonly events = computed(() => {
    const [line, { events }] = [this.line(), this.record()];
    const isOffered = events.some(({ eventCode }) => eventCode === line?.eventCode);
    // The old line can serve as an option because it has a code and a description too. With TRN
    // stored and only AWD offered, the choice is TRN or AWD; otherwise the stored code would have
    // no option and save would find no event for it.
    return line && !isOffered ? [line, ...events] : events;
  });
  protected readonly options = computed(() =>
    codeOptions(this.events(), 'eventCode', 'eventDescription'),
  );

  protected readonly form = form(
    this.draft(
      (line) => ({
        event: {
          code: line?.eventCode ?? null,
          date: this.dates.parse(line?.eventEffectiveDate),
        },
        nextActionDate: this.dates.parse(line?.eventActionDate),
        comment: line?.eventComments ?? null,
      }),
      { code: ({ event }) => event.code, place: 'eventCodeIndex' },
    ),
    ({ event }) => {
      // Save relies on this, as it looks up the code without allowing for none.
      required(event.code);
      required(event.date);
    },
  );

  protected readonly save = () => {
    const { employeeId, recordChecksum, clientId } = this.keys();
    const { event, nextActionDate, comment } = this.form().value();
    // Only code and description are taken, because the entry found may be the old line with all
    // its other fields. The assertion holds as long as the options and this lookup use the same
    // list.
    const { eventCode, eventDescription } = this.events().find(
      ({ eventCode }) => eventCode === event.code,
    )!;
    const line = this.line();
    // The order of the spreads matters. The old line comes first so that its remaining fields are
    // kept, and the entered values then replace its own. Code and description come last, from the
    // chosen event, so a line changed from TRN to AWD keeps its index but not its old code. A new
    // line gets an empty index.
    return this.service
      .setEmployeeHrEventsData({
        employeeId,
        recordChecksum,
        clientId,
        employeeEvents: [
          {
            ...line,
            eventType: { eventCode, eventDescription },
            datePicker: event.date,
            nextActionDatePicker: nextActionDate,
            ...asRead(
              {
                eventComments: comment ?? undefined,
                eventEffectiveDate: this.dates.format(event.date),
                eventActionDate: this.dates.format(nextActionDate),
              },
              line,
            ),
            eventCodeIndex: line?.eventCodeIndex || '',
            eventCode,
            eventDescription,
          },
        ],
      })
      .pipe(reasonsJoined);
  };
}
