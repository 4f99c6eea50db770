/*
 * Draws a bar for each of the first three time-off balances and offers the ways to ask for,
 * estimate and look up time off. The reply in `balances` is turned by `shown` into names, numbers
 * for the bars and texts for the lines below them, which the template puts into the translated
 * sentences. Whether the buttons for request and estimate appear is up to `timeOffActions`, while
 * the two buttons into the hub each depend on an access check of their own.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { granted } from '../../core/access/granted';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { readMoney } from '../../core/money/money';
import { VumHubSSOService } from '../../core/partners/vum-hub-sso-service';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { toldApart } from '../../core/ui/select-box/options';
import { EmployeeCompensationPTOService, hoursText } from './employee-compensation-pto-service';
import { timeOffActions } from './time-off-actions';

/** The card of the first three balances, and all that an employee does about time off. */
@Component({
  selector: 'app-my-leave-tracker',
  imports: [Card, NothingHere, ReplyBox, RouterLink],
  template: `
    <app-card
      [heading]="texts().title"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="balances.isLoading()"
      [message]="balances.message()"
    >
      <app-reply-box [of]="actions.offered().message" />
      @for (balance of shown(); track $index) {
        <section class="mb-3">
          <h3 class="h6 mb-1">{{ balance.name }}</h3>
          <div class="bar" aria-hidden="true">
            <span
              class="left"
              [class.negative]="balance.left < 0"
              [style.flex-grow]="size(balance.left)"
            ></span>
            <span class="used" [style.flex-grow]="size(balance.used)"></span>
          </div>
          <div class="d-flex justify-content-between gap-2 small">
            <span>{{ texts().chart_data.txt_rem.replace(hours, balance.leftText) }}</span>
            <span>{{ texts().chart_data.txt_used.replace(hours, balance.usedText) }}</span>
          </div>
        </section>
      }
      @if (shown()?.length) {
        <div class="legend d-flex flex-wrap gap-3 small text-body-secondary">
          <span><i class="left"></i> {{ texts().txt_avail }}</span>
          <span><i class="used"></i> {{ texts().txt_used }}</span>
        </div>
      } @else if (balances.data()) {
        <app-nothing-here [text]="noBalances()" />
      }

      @if (actions.offered().request) {
        <button cardButton type="button" class="btn btn-sm btn-primary" (click)="actions.request()">
          {{ texts().buttons.txt_req }}
        </button>
      }
      @if (actions.offered().estimate) {
        <button
          cardButton
          type="button"
          class="btn btn-sm btn-outline-primary"
          (click)="actions.estimate()"
        >
          {{ texts().buttons.txt_est }}
        </button>
      }
      <a
        cardButton
        class="btn btn-sm btn-outline-primary"
        routerLink="/employee/compensation/paidTimeOff"
        >{{ texts().buttons.txt_his }}</a
      >
      @if (hasLeaveSummary()) {
        <button
          cardButton
          type="button"
          class="btn btn-sm btn-outline-primary"
          (click)="hub.onClickPerformSSO('ESWLS')"
        >
          {{ texts().buttons.txt_hub_sum }}
        </button>
      }
      @if (hasLeaveRequest()) {
        <button
          cardButton
          type="button"
          class="btn btn-sm btn-outline-primary"
          (click)="hub.onClickPerformSSO('ESWPTO')"
        >
          {{ texts().buttons.txt_hub_req }}
        </button>
      }
    </app-card>
  `,
  styles: `
    .bar {
      display: flex;
      height: 1rem;
      margin-bottom: 0.25rem;
      overflow: hidden;
      border-radius: var(--bs-border-radius);
      background: var(--bs-secondary-bg);
    }

    i {
      display: inline-block;
      width: 0.75rem;
      height: 0.75rem;
      border-radius: 2px;
    }

    .left {
      background: #0059a2;
    }

    .left.negative {
      background: #66b1c7;
    }

    .used {
      background: #d2dbe1;
    }
  `,
})
export class MyLeaveTracker {
  readonly isInWidgetReorderMode = input(false);

  private readonly service = inject(EmployeeCompensationPTOService);
  protected readonly hub = inject(VumHubSSOService);
  private readonly i18 = inject(I18);
  /**
   * Kept uncalled, so that the template reads the texts itself whenever it renders.
   */
  protected readonly texts = this.i18.comp_time_off;
  protected readonly actions = timeOffActions();
  /**
   * The name checked here is the code that its button hands to the hub, with VUMSSO in front:
   * 'VUMSSOESWLS' guards 'ESWLS'. The two belong together and have to change together, as do those
   * of `hasLeaveRequest`.
   */
  protected readonly hasLeaveSummary = granted((access) =>
    access.isAllowAccessESWSecondary('VUMSSOESWLS'),
  );
  protected readonly hasLeaveRequest = granted((access) =>
    access.isAllowAccessESWSecondary('VUMSSOESWPTO'),
  );
  /** Stands for the number in the texts below a bar. */
  protected readonly hours = '{{hours}}';

  /**
   * One reply serves the whole card: its loading state, its message, the bars and the choice of
   * the text when there are none.
   */
  protected readonly balances = replyTo(
    () => true,
    () => this.service.getCompensationPTOSummary(),
  );
  /**
   * Without a list this has no value, and the template draws no bars. Names are told apart among
   * all balances before the cut to three, so a row can be marked as different from one that the
   * card doesn't show. Number and text are read separately, because a bar needs a length even
   * where nothing is known: null gives the length 0 and a dash, while 0 gives the length 0 and the
   * text "0". An empty description falls back to the type.
   */
  protected readonly shown = computed(() => {
    const balances = this.balances.data()?.employeePtoSummary;
    return (
      balances &&
      toldApart(balances, 'ptoDescription', 'ptoType')
        .slice(0, 3)
        .map(({ ptoDescription, ptoType, maxUseAvailable, hoursTaken }) => ({
          name: ptoDescription || ptoType,
          left: readMoney(maxUseAvailable) ?? 0,
          leftText: hoursText(maxUseAvailable) || '–',
          used: readMoney(hoursTaken) ?? 0,
          usedText: hoursText(hoursTaken) || '–',
        }))
    );
  });

  /** In the words of the page with all balances. */
  protected readonly noBalances = computed(() => {
    const { txt_none, txt_err_msg } = this.i18.comp_timeoff_det();
    // An empty list is a valid answer and counts as having no balances. A reply that lacks the
    // list altogether gets the error text instead.
    return this.balances.data()?.employeePtoSummary ? txt_none : txt_err_msg;
  });

  protected size(hours: number): number {
    // `flex-grow` takes no negative number, so an overdrawn balance is drawn by its size and told
    // apart by the class `negative`. With -8 left and 24 used, the bar is split 1 to 3. With 0 for
    // both, only the background of the bar is seen.
    return Math.abs(hours);
  }
}
