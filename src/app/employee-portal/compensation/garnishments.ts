/*
 * Lets the employee choose a docket and, on running it, shows its terms and its payments in two
 * tabs. The choice lives in chosen, isPicked marks a pick that has not been run yet, and shown
 * holds the docket of the last run. Both terms and history follow shown, so run() drives them by
 * setting that one signal, and a later choice leaves the tabs as they are until the next run.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { map } from 'rxjs';
import { allFilled } from '../../core/back-office/filled';
import { replyTo, withoutInformation } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { byText } from '../../core/ui/text/text-order';
import { joined } from '../../core/ui/text/texts';
import { ReportChoice } from '../section/report-choice';
import { DocketHistory } from './docket-history';
import { DocketReport } from './docket-report';
import {
  GarnishmentsDocketReportService,
  noDocket,
  type Docket,
} from './garnishments-docket-report-service';

/** What is withheld from the employee's pay for others: the terms of a docket, and what was paid. */
@Component({
  selector: 'app-compensation-garnishments',
  imports: [DocketHistory, DocketReport, Loaded, NothingHere, PageHeading, ReportChoice, TabBar],
  template: `
    <app-page-heading [text]="texts().title" />
    <ng-container *appLoaded="dockets">
      @if (options().length) {
        <app-report-choice
          class="dockets"
          [label]="texts().txt_docket"
          [placeholder]="texts().txt_sel"
          [options]="options()"
          [(value)]="chosen"
          [canRun]="canRun()"
          (picked)="isPicked.set(true)"
          (run)="run()"
        />
      } @else {
        <app-nothing-here [text]="texts().txt_none" />
      }
    </ng-container>
    @if (shown(); as docket) {
      <ng-container *appLoaded="terms; let data">
        @if (chosen()?.docket !== docket.docket) {
          <p class="mb-2">{{ texts().txt_docket }}: {{ docket.docket }}</p>
        }
        <app-tab-bar [label]="texts().title" [tabs]="tabs()" [(selected)]="tab" />
        @if (tab() === 'history') {
          <app-compensation-garnishments-docket-history
            *appLoaded="history; let data"
            [selectedDocket]="docket"
            [historyData]="data.garnishmentHistory ?? []"
          />
        } @else {
          <app-compensation-garnishments-docket-report
            [selectedDocket]="docket"
            [docketInformationData]="data.DocketInformation ?? []"
          />
        }
      </ng-container>
    }
  `,
  styles: `
    .dockets {
      --choice-width: 350px;
    }

    app-tab-bar {
      display: block;
      margin-bottom: 1rem;
    }
  `,
})
export class Garnishments {
  private readonly service = inject(GarnishmentsDocketReportService);
  protected readonly texts = inject(I18).comp_garnishment;

  /**
   * The source is a constant, so there is no signal whose change would ask for the list again.
   */
  protected readonly dockets = replyTo(
    () => true,
    () => this.service.getDocketDropdownData().pipe(map(withoutInformation)),
  );
  /**
   * Sorted by employee name although the text starts with the number: docket D7 of Ann Lee reads
   * "D7 - Ann Lee" but is placed by "Ann Lee". The value is the whole docket, since the later
   * requests and the printouts need its other fields too.
   */
  protected readonly options = computed(() =>
    allFilled(this.dockets.data()?.availableDockets, noDocket)
      .sort(byText(({ employeeName }) => employeeName))
      .map((value) => ({ value, text: joined(' - ', value.docket, value.employeeName) })),
  );
  protected readonly chosen = signal<Docket | null>(null);
  /**
   * Set when the choice reports a pick and cleared by run(), so a docket that has just been run
   * does not count as a new pick.
   */
  protected readonly isPicked = signal(false);

  /** That of the last run: what is shown and printed is about it, whatever was chosen since. */
  protected readonly shown = signal<Docket | undefined>(undefined);
  protected readonly terms = replyTo(this.shown, (docket) =>
    this.service.getEmployeeGarnishmentDocketInfo(docket),
  );
  /**
   * Follows the same signal as the terms, so both tabs are about the same docket.
   */
  protected readonly history = replyTo(this.shown, (docket) =>
    this.service.getEmployeeGarnishmentHistoryInfo(docket),
  );
  /**
   * False while nothing is chosen. After a run it is false again until the next pick, unless the
   * terms or the history came back with a warning: then the same docket can be run again without
   * picking it anew.
   */
  protected readonly canRun = computed(
    () =>
      !!this.chosen() &&
      (this.isPicked() ||
        [this.terms, this.history].some(({ message }) => message()?.type === 'warning')),
  );

  /**
   * Holds the route of one of the tabs below. The template tests for 'history' and shows the terms
   * for any other value. A run does not reset it, so the open tab stays open for the next docket.
   */
  protected readonly tab = signal('docketInformation');
  protected readonly tabs = computed(() => [
    { route: 'docketInformation', name: this.texts().tab_rep },
    { route: 'history', name: this.texts().tab_his },
  ]);

  /**
   * Relies on canRun, which is false while chosen is null; without that, the copy would be an
   * object with no fields.
   */
  protected run(): void {
    this.isPicked.set(false);
    // A copy, so that the same docket is asked for again.
    this.shown.set({ ...this.chosen()! });
  }
}
