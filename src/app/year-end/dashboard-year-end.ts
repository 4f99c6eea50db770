/*
 * A dashboard card that lists the year's considerations with their status and opens the matching
 * editor in a dialog. A submitted one is first opened again at the back office, after the user has
 * confirmed, and only then is its editor shown. When an editor closes, or reopening fails, the
 * statuses are fetched afresh. Copies of the W-2s are ordered from a separate dialog. Editors and
 * the order dialog are loaded on demand, so their code is not part of the card's.
 */
import { Component, computed, inject, input, type Signal, type Type } from '@angular/core';
import { allFilled } from '../core/back-office/filled';
import { replyTo } from '../core/back-office/reply';
import { saver } from '../core/back-office/save';
import { ReplyBox } from '../core/messages/reply-box';
import { Card } from '../core/ui/card/card';
import { Dialog } from '../core/ui/dialog/dialog';
import { LastPress } from '../core/ui/dialog/last-press';
import {
  noStatus,
  YearEndService,
  type ConsiderationStatus,
  type StatusChange,
} from './year-end-service';

/** Where the company stands with its year-end considerations, and the way to them. */
@Component({
  selector: 'app-dashboard-year-end',
  imports: [Card, ReplyBox],
  template: `
    <app-card
      heading="Year End Considerations"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="statuses.isLoading() && !statuses.data()"
      [message]="statuses.message()"
    >
      @if (statuses.data()) {
        <p class="mb-2">
          Report anything for your employees' {{ year }} W-2s that you have not submitted yet, or
          confirm that there is nothing to report.
        </p>
        <p class="small fw-bold text-danger">Deadline: December 29, {{ year }}</p>
        <app-reply-box [of]="reopening.message()" />
        <table class="table mb-0">
          <thead>
            <tr>
              <th scope="col">Name</th>
              <th scope="col">Status</th>
              <th><span class="visually-hidden">Actions</span></th>
            </tr>
          </thead>
          <tbody>
            @for (row of rows(); track $index) {
              <tr>
                <td>
                  @if (row.widgetName in editors) {
                    <button
                      type="button"
                      class="btn btn-link p-0 text-start"
                      (click)="openModalAction(row)"
                    >
                      {{ row.widgetName }}
                    </button>
                  } @else {
                    {{ row.widgetName }}
                  }
                </td>
                <td>
                  @if (row.status) {
                    <span class="badge" [class]="looks[row.status] ?? looks['SUBMITTED']">
                      {{ row.status }}
                    </span>
                  }
                </td>
                <td class="text-end">
                  @if (row.widgetName in editors) {
                    <button
                      type="button"
                      class="btn btn-sm btn-outline-primary"
                      [attr.aria-label]="actionOf(row) + ' ' + row.widgetName"
                      [disabled]="reopening.isSaving()"
                      (click)="onEditRow(row)"
                    >
                      {{ actionOf(row) }}
                    </button>
                  }
                </td>
              </tr>
            }
          </tbody>
        </table>
      }
      <button
        cardButton
        type="button"
        class="btn btn-sm btn-outline-primary"
        (click)="orderCopies()"
      >
        Order Employer Copies W-2s
      </button>
    </app-card>
  `,
  styles: `
    /* Its three columns fit also where a window is zoomed in. */
    @media (max-width: 359.98px) {
      th,
      td {
        padding-inline: 0.25rem;
      }

      .badge {
        white-space: normal;
      }
    }
  `,
})
export class DashboardYearEnd {
  readonly isInWidgetReorderMode = input(false);

  private readonly yearEndService = inject(YearEndService);
  private readonly dialog = inject(Dialog);
  private readonly lastPress = inject(LastPress);
  protected readonly year = new Date().getFullYear();

  /**
   * The keys are compared with widgetName as it comes from the back office, so they must match it
   * to the letter. A row with another name is shown as plain text, without a button.
   */
  protected readonly editors: Partial<Record<string, Editor>> = {
    'W-2 Considerations': {
      // The dynamic import runs on each click, but the module itself is loaded once and then
      // reused.
      load: () =>
        import('./considerations/w2-considerations').then((m) => m.YearEndW2Considerations),
      updateStatus: (change) => this.yearEndService.updW2ConsiderationSubmitStatus(change),
    },
    'Employer Sponsored Health Care': {
      load: () =>
        import('./considerations/health-coverage').then(
          (m) => m.YearEndEmployerSponsoredHealthCoverage,
        ),
      updateStatus: (change) => this.yearEndService.updYEEmployerSponsoredHealthCareStatus(change),
    },
  };
  /**
   * A status without an entry here is given the look of SUBMITTED by the template, and a row with
   * no status gets no badge.
   */
  protected readonly looks: Partial<Record<string, string>> = {
    'NOT STARTED': 'text-bg-secondary',
    'IN PROGRESS': 'text-bg-primary',
    'PAST DUE': 'text-bg-danger',
    SUBMITTED: 'text-bg-success',
  };

  /**
   * The card shows its loading state just while there is no data yet, so a later reload leaves the
   * table standing.
   */
  protected readonly statuses = replyTo(
    () => this.year,
    (year) => this.yearEndService.statuses.get(year),
  );
  /**
   * Gives a list also before the data is there, with noStatus as the pattern for its rows.
   */
  protected readonly rows = computed(() =>
    allFilled(this.statuses.data()?.yeConsiderations, noStatus),
  );
  protected readonly reopening = saver();

  protected actionOf({ status }: ConsiderationStatus): string {
    return status === 'SUBMITTED' ? 'Modify' : 'Edit';
  }

  /**
   * The way of the Edit or Modify button. The link on the name calls openModalAction directly and
   * so shows a submitted consideration without opening it again.
   */
  protected async onEditRow(row: ConsiderationStatus): Promise<void> {
    // Anything but SUBMITTED needs no reopening and goes straight to the editor.
    if (row.status !== 'SUBMITTED') return this.openModalAction(row);
    const message =
      'This has already been submitted. To change it, choose Confirm to open it again, and submit it again when you are done.';
    const buttons = ['Confirm', 'Cancel'] as const;
    // Otherwise the message of an earlier attempt would still be on the card behind the question.
    this.reopening.clearMessage();
    const answer = await this.dialog.confirm({ title: 'Notice', message, buttons, closable: true });
    if (answer !== 'Confirm') return;
    const { recordChecksum } = row;
    // The assertion holds because the template renders the button just for names that are in
    // editors.
    const { updateStatus } = this.editors[row.widgetName]!;
    // The checksum is that of the row as it was loaded. After a failed attempt the refresh below
    // brings the current one for the next try.
    const change = { year: this.year, recordChecksum, actionType: 'MODIFY' } as const;
    // On failure the editor stays closed. The message is not cleared here, so the user can read it
    // above the refreshed table.
    if (!(await this.reopening.send(updateStatus(change)))) return this.refresh();
    this.reopening.clearMessage();
    await this.openModalAction(row);
  }

  /**
   * Expects a name that is in editors, which the template checks for both of its buttons.
   */
  protected async openModalAction({ widgetName }: ConsiderationStatus): Promise<void> {
    this.reopening.clearMessage();
    const editor = await this.lastPress.waitFor(this.editors[widgetName]!.load());
    // Without a component there is nothing to open, and the statuses are left as they are.
    if (!editor) return;
    // Waits until the dialog is closed, because the user may have changed the status in it;
    // refreshing earlier would show the old one.
    await this.dialog.open(editor, { size: 'xxl', inputs: { year: this.year } }).result;
    this.refresh();
  }

  protected async orderCopies(): Promise<void> {
    const { OrderCopiesDialog } = await import('./copy-order/order-copies');
    // Not waited for and without a refresh, since an order of copies is not among the statuses of
    // this card.
    this.dialog.open(OrderCopiesDialog, { size: 'lg' });
  }

  /**
   * The order matters: the service has to forget its kept statuses first, or the reload could be
   * answered with them.
   */
  private refresh(): void {
    this.yearEndService.statuses.forget();
    this.statuses.reload();
  }
}

/**
 * What the card needs of each editor: a way to load its component, which must have an input named
 * year, and the call that changes its status. Both services' methods for the status have to fit
 * this one signature.
 */
interface Editor {
  load: () => Promise<Type<{ year: Signal<number> }>>;
  updateStatus: (
    change: StatusChange,
  ) => ReturnType<YearEndService['updW2ConsiderationSubmitStatus']>;
}
