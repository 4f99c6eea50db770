/*
 * Lists the events assigned to an employee and lets the user add or delete them through the shared
 * list component. The reply is reshaped into lines, a checksum and the events on offer, and the
 * template hands this record over with the columns, the form and the callbacks. A deletion sends
 * back the checksum of the record it was chosen from.
 */
import { Component, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { listRecord } from '../change-dialog/list-record';
import { EventForm, type EventLine, type EventType } from './event-form';
import { ClientEmployeeHrEventAssignmentService } from './hr-services';

interface EventReply {
  employeeEventsAssignment: { employeeEvents: EventLine[]; recordChecksum: string }[];
  availableCompanyEvents: EventType[];
}

@Component({
  selector: 'app-employee-hr-event-assignment',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Event Assignment"
      addText="Add Event Assignment"
      question="Are you sure you want to delete this event code?"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [isLocked]="isLocked"
      [remove]="remove"
    />
  `,
})
export class EventAssignment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeHrEventAssignmentService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeHrEventAssignmentData<EventReply>(employeeId, clientId),
  );
  /**
   * With no stored assignment the lines are an empty list and the checksum is undefined, while the
   * events on offer still come through.
   */
  protected readonly record = listRecord(
    this.reply.data,
    ({ employeeEventsAssignment: [stored], availableCompanyEvents }: EventReply) => ({
      lines: stored?.employeeEvents ?? [],
      recordChecksum: stored?.recordChecksum,
      events: availableCompanyEvents,
    }),
  );

  protected readonly form = EventForm;
  protected readonly columns: GridColumn<EventLine>[] = [
    { field: 'eventCode' },
    { field: 'eventEffectiveDate', caption: 'Date', format: 'date' },
    { field: 'eventDescription' },
    { field: 'eventComments', caption: 'Comment', wrap: true },
    { field: 'eventActionDate', caption: 'Next Action Date', format: 'date' },
  ];
  /**
   * A line with a system type counts as locked; an empty or missing type leaves it open.
   */
  protected readonly isLocked = ({ eventCodeSystemType }: EventLine) => !!eventCodeSystemType;

  /**
   * An arrow function, so that this is still the component when the list calls it. The line is
   * named by its index, not its code, and the record is taken to be there because the line came
   * from it.
   */
  protected readonly remove = ({ eventCodeIndex }: EventLine) => {
    const { employeeId, clientId } = this.clientEmployee();
    return this.service.deleteEmployeeHrEventsData({
      recordChecksum: this.record()!.recordChecksum,
      employeeId,
      clientId,
      employeeEvents: [{ eventCodeIndex }],
    });
  };
}
