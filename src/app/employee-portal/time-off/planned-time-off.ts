/*
 * Lists the requests of the employee in one table for each absence code, and lets them ask for
 * more, get an estimate or cancel. The reply in `planned` is split by `groups`, and a single
 * search text goes to all the tables. Changes aren't written into the list here: `request` loads
 * it again once the action is over, and `saving` is given the same reload as its callback. For a
 * cancellation, `canCancel` decides which rows get a checkbox, and `cancel` puts the question
 * together.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { askingSaver } from '../../core/back-office/asking-saver';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { NothingHere } from '../../core/ui/card/nothing-here';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { joined } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import {
  EmployeeCompensationPTOService,
  noRequest,
  type PlannedTimeOff,
} from './employee-compensation-pto-service';
import type { timeOffActions } from './time-off-actions';

/** What the employee has asked for, a table for each absence code, and the way to ask for more. */
@Component({
  selector: 'app-planned-time-off',
  imports: [DataGrid, GlobalDisplayMessage, GridCell, Loaded, NothingHere, ReplyBox],
  template: `
    <div class="d-flex flex-wrap gap-2 mb-3">
      <button type="button" class="btn btn-primary" (click)="request()">
        {{ texts().buttons.txt_request }}
      </button>
      <button type="button" class="btn btn-outline-primary" (click)="actions().estimate()">
        {{ texts().buttons.txt_estimate }}
      </button>
    </div>
    <app-global-display-message />
    <app-reply-box [of]="saving.message()" />
    <ng-container *appLoaded="planned">
      @if (groups().length) {
        <input
          #box
          type="search"
          class="form-control mb-3"
          autocomplete="off"
          [placeholder]="texts().Planned.txt_search"
          [attr.aria-label]="texts().Planned.txt_search"
          [value]="search()"
          (input)="search.set(box.value)"
        />
      }
      @for (group of groups(); track group.absenceCode) {
        <section class="mb-4">
          @if (group.absenceCode) {
            <h3 class="h5">{{ group.absenceCode }}</h3>
          }
          <app-data-grid
            cards="narrow"
            rowKey="leaveRequestId"
            [label]="group.absenceCode || texts().tabs.txt_planned"
            [emptyText]="words().txt_no_match"
            [rows]="group.rows"
            [columns]="columns()"
            [searchText]="search()"
          >
            <ng-container *appGridCell="let row of group.rows; column: 'cancel'">
              @if (canCancel(row)) {
                <label class="cancel">
                  <input
                    type="checkbox"
                    class="form-check-input"
                    [attr.aria-label]="texts().Planned.txt_cancel + ' ' + row.leaveRequestId"
                    [disabled]="saving.isSaving()"
                    (click)="$event.preventDefault(); cancel(row)"
                  />
                </label>
              }
            </ng-container>
          </app-data-grid>
        </section>
      } @empty {
        <app-nothing-here [text]="texts().Planned.txt_none" />
      }
    </ng-container>
  `,
  styles: `
    input[type='search'] {
      max-width: 20rem;
    }

    /* As large as a finger. */
    .cancel {
      display: inline-grid;
      place-items: center;
      width: 44px;
      height: 44px;
      margin: -0.625rem;
    }
  `,
})
export class PlannedTimeOffList {
  /**
   * Imported as a type only: the object is made by the parent and shared with it, not made a
   * second time here.
   */
  readonly actions = input.required<ReturnType<typeof timeOffActions>>();

  private readonly service = inject(EmployeeCompensationPTOService);
  protected readonly words = inject(WORDS);
  protected readonly texts = inject(I18).comp_timeoff_det;

  protected readonly planned = replyTo(
    () => true,
    () => this.service.getRequestTimeOffPlannedData(),
  );
  /**
   * A Set keeps the order of insertion, so the groups follow the first appearance of their codes,
   * and the rows in a group keep the order of the reply. The codes V1, S1, V1 give a group V1 with
   * two rows and then S1 with one. Each code occurs once, which lets the template track the groups
   * by it. Requests with an empty code share a group that has no heading.
   */
  protected readonly groups = computed(() => {
    const requests = allFilled(this.planned.data()?.PlannedTimeOffStatus, noRequest);
    const codes = new Set(requests.map(({ absenceCode }) => absenceCode));
    return [...codes].map((absenceCode) => ({
      absenceCode,
      rows: requests.filter((request) => request.absenceCode === absenceCode),
    }));
  });
  /**
   * The groups don't depend on this text. It is passed on to the tables, so the headings and the
   * search box stay in place while someone types.
   */
  protected readonly search = signal('');
  protected readonly saving = askingSaver(() => this.planned.reload());

  /**
   * The last column has no field. Its id has to equal the column name in the `appGridCell`
   * template, which draws the checkbox.
   */
  protected readonly columns = computed((): GridColumn<PlannedTimeOff>[] => {
    const { Statuses, ...texts } = this.texts().Planned;
    // Widened to plain strings, as the status comes from the back office and may be none of the
    // known keys.
    const statuses: Record<string, string> = Statuses;
    return [
      { field: 'leaveStartDate', caption: texts.txt_start },
      { field: 'leaveEndDate', caption: texts.txt_end },
      { field: 'leaveRequestTotalHours', caption: texts.txt_hours, align: 'right' },
      {
        field: 'leaveRequestStatus',
        caption: texts.txt_status,
        // A status without a translation is shown as it came and not left blank.
        value: ({ leaveRequestStatus: status }) => statuses[status] ?? status,
      },
      { field: 'leaveRequestApprover', caption: texts.txt_approver },
      { id: 'cancel', caption: texts.txt_cancel, align: 'center' },
    ];
  });

  constructor() {
    // The template shows the global message, which other parts of the portal share. Resetting it
    // at creation keeps an older one from appearing above this list.
    inject(DisplayAlertMessageService).resetGlobalMessage();
  }

  /**
   * Compares the status as the back office sends it, not the translated text in the column, so the
   * answer is the same in each language.
   */
  protected canCancel({ leaveRequestStatus }: PlannedTimeOff): boolean {
    return ['Pending', 'Denied'].includes(leaveRequestStatus);
  }

  /**
   * The message of an earlier cancellation goes first, so that it isn't read as the result of the
   * new request. The reload waits for the action and then runs whatever it returned; only a
   * rejection skips it.
   */
  protected async request(): Promise<void> {
    this.saving.clearMessage();
    await this.actions().request();
    this.planned.reload();
  }

  /**
   * The checkbox that leads here serves as a button: its default is prevented, so it doesn't get
   * ticked while the question is open. The question names the days, and the Set drops an end equal
   * to the start, so that a request for a single day shows one date and no dash.
   */
  protected cancel(request: PlannedTimeOff): Promise<void> {
    const { leaveRequestId, leaveStartDate, leaveEndDate } = request;
    const { txt_confirm: title, txt_sure } = this.texts().Planned;
    const { txt_yes, txt_no } = this.words();
    // The list shows no numbers of requests.
    const days = joined(' – ', ...new Set([leaveStartDate, leaveEndDate]));
    const message = `${days}\n${txt_sure.replace('{{id}}', leaveRequestId)}`;
    return this.saving.ask(
      { title, message, buttons: [txt_yes, txt_no], size: 'md', closable: true },
      this.service.cancelRequestTimeOffPlannedData(leaveRequestId),
    );
  }
}
