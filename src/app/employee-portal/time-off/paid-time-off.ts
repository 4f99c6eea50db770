/*
 * Shows every time-off balance as a card of labelled fields, with a second tab for planned
 * requests when the employee may make them. One summary reply feeds the first tab through `named`
 * and `fields`. The object in `actions` decides whether the second tab exists and is then handed
 * to it, so page and tab work with the same one. The details open in a dialog whose code is loaded
 * on demand.
 */
import { Component, computed, inject } from '@angular/core';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { toldApart } from '../../core/ui/select-box/options';
import type { TimeOffRegister } from '../../employees/time-off/client-employee-pto-service';
import { EmployeeCompensationPTOService } from './employee-compensation-pto-service';
import { PlannedTimeOffList } from './planned-time-off';
import { timeOffActions } from './time-off-actions';

/** The employee's balances, and what they have asked for. */
@Component({
  selector: 'app-compensation-paid-time-off',
  imports: [
    Loaded,
    NgbNavModule,
    NothingHere,
    PageHeading,
    PlannedTimeOffList,
    RecordFields,
    ReplyBox,
  ],
  template: `
    <app-page-heading [text]="texts().title">
      @if (nav.activeId !== 'tab-planned') {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="openDetails()">
          {{ texts().buttons.txt_details }}
        </button>
      }
    </app-page-heading>
    <app-reply-box [of]="actions.offered().message" />
    <ul ngbNav #nav="ngbNav" class="nav-underline mb-3">
      <li ngbNavItem="tab-history">
        <button type="button" ngbNavLink>{{ texts().tabs.txt_history }}</button>
        <ng-template ngbNavContent>
          <ng-container *appLoaded="balances; let data">
            @for (balance of named(); track $index) {
              <section class="card card-body mb-3">
                <h3 class="h5">{{ balance.ptoDescription || balance.ptoType }}</h3>
                <app-record-fields [record]="balance" [fields]="fields()" />
              </section>
            } @empty {
              <app-nothing-here
                [text]="data.employeePtoSummary ? texts().txt_none : texts().txt_err_msg"
              />
            }
          </ng-container>
        </ng-template>
      </li>
      @if (actions.offered().request) {
        <li ngbNavItem="tab-planned">
          <button type="button" ngbNavLink>{{ texts().tabs.txt_planned }}</button>
          <ng-template ngbNavContent><app-planned-time-off [actions]="actions" /></ng-template>
        </li>
      }
    </ul>
    <div [ngbNavOutlet]="nav"></div>
  `,
})
export class PaidTimeOff {
  private readonly service = inject(EmployeeCompensationPTOService);
  private readonly dialog = inject(Dialog);
  protected readonly texts = inject(I18).comp_timeoff_det;
  protected readonly actions = timeOffActions();

  /**
   * The template reads the rows from `named`, and needs the raw reply only to choose the text when
   * there are no rows.
   */
  protected readonly balances = replyTo(
    () => true,
    () => this.service.getCompensationPTOSummary(),
  );
  protected readonly named = computed(() =>
    toldApart(this.balances.data()?.employeePtoSummary ?? [], 'ptoDescription', 'ptoType'),
  );
  /**
   * Computed and not a constant, because the labels come from the texts and have to follow them.
   * The same fields are used for each balance, and the type ties their names to those of the
   * register.
   */
  protected readonly fields = computed((): RecordField<Sparse<TimeOffRegister>>[] => {
    const texts = this.texts();
    return [
      { field: 'carryOver', label: texts.txt_carry },
      { field: 'carryOverExpiresDate', label: texts.txt_carry_exp },
      { field: 'hoursAccrued', label: texts.txt_year_accured },
      { field: 'hoursTaken', label: texts.txt_yr_hrs_taken },
      { field: 'hoursAvailable', label: texts.txt_yr_hrs_avail },
      { field: 'maxUseAvailable', label: texts.txt_max_use_avail },
      { field: 'accruedThruDate', label: texts.txt_accrued_thru },
      { field: 'yearEndDate', label: texts.txt_year_end },
    ];
  });

  /**
   * The import is dynamic, which keeps the dialog out of the code that this page loads at first;
   * later clicks get the module already loaded. If loading fails, the promise rejects and no
   * dialog opens. The button for it is hidden while the planned tab is active.
   */
  protected async openDetails(): Promise<void> {
    const { TimeOffDetails } = await import('./time-off-details');
    this.dialog.open(TimeOffDetails, { size: 'xl' });
  }
}
