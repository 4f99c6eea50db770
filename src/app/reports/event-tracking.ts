/*
 * Lists tracked events for an event code and a range of dates. The codes are loaded through a
 * lookup and offered as a choice together with an entry for all events. What is chosen there and
 * in the date range goes into the request and again, as readable text, into the header of an
 * export.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { ClientReportEventTracking } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  eventTracking: Record<
    'actionDate' | 'employeeId' | 'employeeName' | 'eventDate' | 'eventDescription' | 'comments',
    string
  >[];
}

@Component({
  selector: 'app-hr-event-tracking',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EventTracking {
  private readonly clientReportEventTracking = inject(ClientReportEventTracking);
  /**
   * Read by calling it; the result can be undefined, so its readers use `?.`.
   */
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientEventCodes);

  protected readonly report = defineReport({
    title: 'Event Tracking',
    filters: {
      event: new Choice({
        label: 'Event Code',
        placeholder: 'Select Event Code',
        // A function rather than a fixed array, so that the list is worked out from the codes at
        // hand when it is read. The added entry has the same two fields as a real code, which lets
        // `code` and `text` below read it alike.
        items: () =>
          withAll(
            { eventCode: 'All', eventDescription: 'ALL EVENTS' },
            this.codes()?.availableEventCodes,
          ),
        code: 'eventCode',
        text: 'eventDescription',
      }),
      dates: new DateRange().ofAnyYear(),
    },
    // Choosing all events sends the code 'All' like any other; nothing is left out of the request
    // for it.
    request: ({ event, dates }) =>
      this.clientReportEventTracking.getEventTrackingReportData<Reply>({
        eventCode: event?.eventCode,
        ...dates,
      }),
    rows: (reply) => reply.eventTracking,
    columns: [
      { title: 'Action Date', dataKey: 'actionDate' },
      { title: 'Employee ID', dataKey: 'employeeId' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Event Date', dataKey: 'eventDate' },
      { title: 'Event Description', dataKey: 'eventDescription' },
      { title: 'Comments', dataKey: 'comments' },
    ],
    // Exports name the event by its description, not its code: with all events chosen, the line
    // begins with 'Event Code: ALL EVENTS'.
    exports: ({ event, dates }) => ({
      fontSize: 6,
      filterLineCount: 1,
      filterText: `Event Code: ${event?.eventDescription}\t Date Range: ${dates.dateStart} - ${dates.dateEnd}\n`,
    }),
  });
}
