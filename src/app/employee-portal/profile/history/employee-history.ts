/*
 * Loads the employee's jobs once and turns them into rows, columns and a record of which job is
 * open at which part. The reply flows through `jobs` into `shown`, a map from job to part that
 * `opened` and `shows` read and `toggle` replaces. The columns are computed from the texts, while
 * the values in them are formatted on the way to the grid.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { replyTo } from '../../../core/back-office/reply';
import { dayInWords } from '../../../core/dates/calendar-day';
import { I18 } from '../../../core/i18n/i18';
import { Loaded } from '../../../core/messages/loaded';
import { readMoney } from '../../../core/money/money';
import { PageHeading } from '../../../core/page/page-heading';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { GridCell, GridDetail } from '../../../core/ui/data-grid/templates';
import { Icon } from '../../../core/ui/icon/icon';
import {
  ProfileEmployeeHistoryService,
  type Job,
  type PayChange,
} from './profile-employee-history-service';
import { statusColumns } from './status-columns';

/**
 * A job shows one of these at a time, or neither when it is missing from `shown`.
 */
type Part = 'status' | 'pay';

/** The jobs that an employee has had; each opens to its pay or its status. */
@Component({
  selector: 'app-employee-details-history',
  imports: [DataGrid, GridCell, GridDetail, Icon, Loaded, PageHeading, RouterLink],
  templateUrl: './employee-history.html',
  styles: `
    app-icon {
      display: inline-block;
      transition: rotate 0.15s;
    }

    [aria-expanded='true'] app-icon {
      rotate: 180deg;
    }
  `,
})
export class EmployeeHistory {
  private readonly service = inject(ProfileEmployeeHistoryService);
  protected readonly texts = inject(I18).comp_emp_his;

  /**
   * The first function returns a constant, since the request has no parameter here that could
   * change.
   */
  protected readonly history = replyTo(
    () => true,
    () => this.service.getProfileEmployeeHistory(),
  );
  /**
   * An empty list stands both for no reply yet and for a reply without `employeeWorkHistory`, so
   * the computeds below need no check.
   */
  protected readonly jobs = computed(() => this.history.data()?.employeeWorkHistory ?? []);
  /** What each opened job shows. */
  private readonly shown = linkedSignal<readonly Job[], ReadonlyMap<Job, Part>>({
    source: this.jobs,
    // The keys are job objects, compared by identity. Those of an earlier reply would match no row
    // of a new one, so a new list starts with all jobs closed.
    computation: () => new Map(),
  });
  /**
   * Jobs come in the order they were opened. Switching a job from status to pay keeps its place,
   * because setting an existing key of a `Map` does not move it.
   */
  protected readonly opened = computed(() => [...this.shown().keys()]);

  protected readonly parts = computed((): { part: Part; text: string }[] => [
    { part: 'status', text: this.texts().txt_view_status },
    { part: 'pay', text: this.texts().txt_view_pay },
  ]);
  /**
   * The last column has an `id` instead of a `field`, since it shows no property of `Job`.
   */
  protected readonly columns = computed((): GridColumn<Job>[] => {
    const texts = this.texts();
    return [
      { field: 'date', caption: texts.txt_date, value: ({ date }) => dayInWords(date) },
      { field: 'jobTitle', caption: texts.txt_job_titl, wrap: true, names: true },
      { field: 'jobCode', caption: texts.txt_job_cod },
      { id: 'parts', caption: '', align: 'right' },
    ];
  });
  protected readonly statusColumns = statusColumns();
  protected readonly payColumns = computed((): GridColumn<PayChange>[] => {
    const texts = this.texts().PayHistory;
    return [
      {
        field: 'compEffectiveDate',
        caption: texts.txt_eff_date,
        value: ({ compEffectiveDate }) => dayInWords(compEffectiveDate),
      },
      { field: 'payRate', caption: texts.txt_pay_rate, format: 'currency', decimals: 4 },
      { field: 'payPeriod', caption: texts.txt_pay_period },
      { field: 'standardHours', caption: texts.txt_stand_hrs, format: 'fixedPoint' },
      {
        field: 'changePercent',
        caption: texts.txt_chng_per,
        format: 'percent',
        // The percent format multiplies by 100, so the cell needs the fraction: "4.55" becomes
        // 0.0455 and shows as 4.55%.
        value: ({ changePercent }) => fraction(changePercent),
      },
      { field: 'changeAmount', caption: texts.txt_chng_amt, format: 'currency', decimals: 4 },
    ];
  });

  protected shows(job: Job, part: Part): boolean {
    return this.shown().get(job) === part;
  }

  protected toggle(job: Job, part: Part): void {
    // The copy is needed because a signal compares by identity: changing the same map and setting
    // it again would notify nobody, and the row would stay as it was.
    const shown = new Map(this.shown());
    // With status open, a click on pay overwrites the entry; a second click on pay finds it equal
    // and removes it, which closes the job.
    if (this.shows(job, part)) shown.delete(job);
    else shown.set(job, part);
    this.shown.set(shown);
  }
}

/** The back office sends "4.55" for 4.55 %. */
function fraction(percentage: string | number | null | undefined): number | null {
  const number = readMoney(percentage);
  // Null stays null, so that a missing percentage is not taken for a change of 0.
  return number === null ? null : number / 100;
}
