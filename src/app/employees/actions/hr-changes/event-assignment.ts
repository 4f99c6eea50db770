/*
 * Lists the events assigned to an employee and lets them be added, changed and deleted. The
 * definition tells the shared list component how to read the reply, turn it into a record, show
 * its lines and delete one. Adding and changing are left to the event form, which works on the
 * same kind of record.
 */
import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { EventForm, type EventLine, type EventType } from './event-form';
import { ClientEmployeeHrEventAssignmentService } from './hr-services';

interface EventReply {
  employeeEventsAssignment: { employeeEvents: EventLine[]; recordChecksum: string }[];
  availableCompanyEvents: EventType[];
}

@Component({
  selector: 'app-employee-hr-event-assignment',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class EventAssignment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeHrEventAssignmentService);

  protected readonly list = defineList({
    title: 'Event Assignment',
    read: this.service.getEmployeeHrEventAssignmentData<EventReply>,
    // Only the first assignment is used. If there is none, the lines are empty and the checksum is
    // undefined; the offered events likewise fall back to an empty list.
    record: ({ employeeEventsAssignment, availableCompanyEvents }) => ({
      lines: employeeEventsAssignment?.[0]?.employeeEvents ?? [],
      recordChecksum: employeeEventsAssignment?.[0]?.recordChecksum,
      events: availableCompanyEvents ?? [],
    }),
    columns: [
      { field: 'eventCode' },
      { field: 'eventEffectiveDate', caption: 'Date', format: 'date' },
      { field: 'eventDescription' },
      { field: 'eventComments', caption: 'Comment', wrap: true },
      { field: 'eventActionDate', caption: 'Next Action Date', format: 'date' },
    ],
    addText: 'Add Event Assignment',
    form: EventForm,
    isLocked: ({ eventCodeSystemType }) => !!eventCodeSystemType,
    question: 'Are you sure you want to delete this event code?',
    // The index alone names the line to delete, and the checksum is that of the record as it was
    // read.
    remove: ({ eventCodeIndex }, { recordChecksum, employeeId, clientId }) =>
      this.service.deleteEmployeeHrEventsData({
        recordChecksum,
        employeeId,
        clientId,
        employeeEvents: [{ eventCodeIndex }],
      }),
  });
}
