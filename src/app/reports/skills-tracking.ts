/*
 * Declares a report screen that tracks employees' skills, filtered by skill, employee status and
 * an optional date range. One service supplies both the list of skills for the first filter and
 * the report itself. The chosen filters make up the request, and the answer's rows go to the table
 * as they come.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ClientReportSkillsTrackingService } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { listReader, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { Statuses } from '../reporting/report-screen/filters/statuses';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Skills {
  companySkills: { skillCode: string; skillDescription: string }[];
}

interface Reply {
  skillTracking: Record<
    | 'skillCode'
    | 'skillDescription'
    | 'employeeId'
    | 'employeeName'
    | 'status'
    | 'level'
    | 'comment'
    | 'certDate'
    | 'renewalDate',
    string
  >[];
}

@Component({
  selector: 'app-reports-skills-tracking',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class SkillsTracking {
  private readonly service = inject(ClientReportSkillsTrackingService);
  /**
   * `toSignal` subscribes at once and needs an injection context, which a field initialiser gives.
   * The signal is undefined until the skills arrive, hence the `?.` where it is read.
   */
  private readonly skills = toSignal(listReader()(this.service.getSkillMaintenanceData<Skills>()));

  protected readonly report = defineReport({
    title: 'Skills Tracking',
    filters: {
      skill: new Choice({
        label: 'Skill Code',
        placeholder: 'Select Skill Code',
        // The entry for all skills has a code of its own, so choosing it sends 'ALL' as the
        // `skillCode` and prints 'ALL SKILLS'.
        items: () =>
          withAll(
            { skillCode: 'ALL', skillDescription: 'ALL SKILLS' },
            this.skills()?.companySkills,
          ),
        code: 'skillCode',
        text: 'skillDescription',
      }),
      statuses: new Statuses(false),
      dates: new DateRange().ofAnyYear().orNone(),
    },
    // The statuses have two forms: `sent` for the request here and `names` for the export text
    // below. The range is spread in, so its field names are those of the request.
    request: ({ skill, statuses, dates }) =>
      this.service.getSkillsTrackingReportData<Reply>({
        skillCode: skill?.skillCode,
        employeeStatus: statuses.sent,
        ...dates,
      }),
    rows: (reply) => reply.skillTracking,
    columns: [
      { title: 'Skill Code', dataKey: 'skillCode' },
      { title: 'Skill Description', dataKey: 'skillDescription' },
      { title: 'Employee ID', dataKey: 'employeeId' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Employee Status', dataKey: 'status' },
      { title: 'Level', dataKey: 'level' },
      { title: 'Comment', dataKey: 'comment' },
      { title: 'Date Certified', dataKey: 'certDate' },
      { title: 'Renewal Date', dataKey: 'renewalDate' },
    ],
    // The text makes two lines, as `filterLineCount` says: skill and statuses on the first, split
    // by a tab, and the dates on the second.
    exports: ({ skill, statuses, dates }) => ({
      fontSize: 6,
      filterLineCount: 2,
      filterText:
        `Skill Code: ${skill?.skillDescription}\t Employee Status: ${statuses.names}\n` +
        `Date Range: ${dates.dateStart} - ${dates.dateEnd}\n`,
    }),
  });
}
