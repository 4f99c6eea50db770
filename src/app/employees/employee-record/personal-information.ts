/*
 * Switches between the sections of an employee's record and offers what is on show for printing.
 * The selected tab is the state that the rest follows: it decides which sections are rendered, and
 * each of them loads its own reply. The page has no reply itself, so it looks at the rendered
 * sections through `viewChildren` to learn whether the exports may open.
 */
import { Component, computed, signal, viewChildren } from '@angular/core';
import { TabBar } from '../../core/page/tab-bar';
import { ReportEntry } from '../../reporting/report-screen/report-entry';
import { generatedNow, ReportHeading } from '../../reporting/report-screen/report-heading';
import { personalSections } from './personal-sections';
import { RecordExports } from './record-exports';
import { RecordSection } from './record-section';

/**
 * Its route must differ from that of each section, since `isAll` tells this tab by comparing
 * routes.
 */
const all = { route: 'all', name: 'All' };

/** An employee's record, a section a tab; the last tab has them all, to print or keep as one file. */
@Component({
  selector: 'app-employee-reports-hr-employee-personal-infomation',
  imports: [RecordExports, RecordSection, ReportHeading, TabBar],
  template: `
    <app-report-heading [title]="title" [generated]="generated" />
    <app-tab-bar label="Sections" [tabs]="tabs" [(selected)]="tab" />
    <div class="d-flex flex-wrap justify-content-between align-items-center gap-2 my-3">
      @if (!isAll()) {
        <h2 class="h5 mb-0">{{ sections()[0].section.name }}</h2>
      }
      <app-record-exports class="ms-auto" [title]="title" [isComplete]="canExport()" />
    </div>
    <div id="contentToRender">
      @for (shown of sections(); track shown.key) {
        <app-employee-record-section
          [employeeId]="employeeId()"
          [section]="shown.section"
          [allTabSelected]="isAll()"
        />
      }
    </div>
  `,
  styles: `
    app-employee-record-section + app-employee-record-section {
      margin-top: 1.75rem;
    }
  `,
})
export class PersonalInformation {
  protected readonly employeeId = new ReportEntry().employeeId;
  protected readonly title = 'Employee Personal Information';
  protected readonly generated = generatedNow();
  protected readonly tabs = [...personalSections, all];
  protected readonly tab = signal(personalSections[0].route);
  protected readonly isAll = computed(() => this.tab() === all.route);
  protected readonly sections = computed(() =>
    personalSections
      .filter(({ route }) => this.isAll() || route === this.tab())
      // Each tab reads its sections anew.
      .map((section) => ({ section, key: `${this.tab()} ${section.route}` })),
  );

  private readonly shownSections = viewChildren(RecordSection);
  /** A refused section doesn't keep the others from being printed. */
  protected readonly canExport = computed(() => {
    // `every` holds for an empty list, as before the first rendering, but `some` doesn't, so the
    // exports stay shut then. Six answers of which one has no data open them; six without data
    // don't.
    const sections = this.shownSections();
    return (
      sections.every((section) => section.isAnswered()) &&
      sections.some((section) => section.isShown())
    );
  });
}
