import { Component, computed, inject, input } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { formatMoney, readMoney } from '../../core/money/money';
import { SvSessionService } from '../../core/session/sv-session-service';
import { numberText } from '../../core/ui/data-grid/cell-text';
import { RetirementService } from '../benefits/retirement-service';
import { AmountsToggle, OwnAmount, sharedAmounts } from './own-amount';

interface Line {
  label: string;
  text: string;
}

/** Amounts that are open on phones and tablets, and elsewhere when the user says so. */
@Component({
  selector: 'app-amount-lines',
  imports: [OwnAmount],
  template: `
    <h4 class="h6">{{ heading() }}</h4>
    @if (total(); as total) {
      <p class="fs-1 mb-2"><app-own-amount [value]="total" [isOpen]="isMobileOrTablet" /></p>
    }
    <dl>
      @for (line of lines(); track line.label) {
        <dt>{{ line.label }}</dt>
        <dd><app-own-amount [value]="line.text" [isOpen]="isMobileOrTablet" /></dd>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: 1fr auto;
      gap: 0.25rem 1rem;
    }

    dt {
      font-weight: 400;
    }

    dd {
      margin: 0;
      text-align: right;
    }
  `,
})
export class AmountLines {
  readonly heading = input.required<string>();
  readonly total = input<string>();
  readonly lines = input.required<readonly Line[]>();

  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
}

/** What the employee's 401(k) account holds, and how much of each pay goes there. */
@Component({
  selector: 'app-retirement-amounts',
  imports: [AmountLines, AmountsToggle, Loaded],
  template: `
    <div class="d-flex align-items-center justify-content-between gap-2 mb-2">
      <h3 class="h6 mb-0">{{ texts().title_sub }} {{ year() }}</h3>
      @if (!isMobileOrTablet && (balance.data() || elections().length)) {
        <app-amounts-toggle />
      }
    </div>
    @if (hasAccount) {
      <ng-container *appLoaded="balance">
        <app-amount-lines
          [heading]="texts().data.txt_401k_bal"
          [total]="total()"
          [lines]="account()"
        />
      </ng-container>
    }
    @if (hasPayrollPlan) {
      <ng-container *appLoaded="summary">
        @if (elections().length) {
          <app-amount-lines [heading]="texts().data.txt_ele" [lines]="elections()" />
        }
      </ng-container>
    }
  `,
  styles: `
    :host {
      display: block;
      --loader-space: 1rem;
    }
  `,
})
export class RetirementAmounts {
  private readonly menuAccess = inject(MenuAccess);
  private readonly service = inject(RetirementService);
  protected readonly texts = inject(I18).comp_401k_plan;
  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();

  protected readonly hasAccount = this.menuAccess.isAllowAccessESWSecondary('SLAVICSUB');
  protected readonly hasPayrollPlan = ['401KSUB', 'FLEX401KSUB'].some((code) =>
    this.menuAccess.isAllowAccessESWSecondary(code),
  );

  protected readonly balance = replyTo(
    () => this.hasAccount || undefined,
    () => this.service.latestBalance.get(),
  );
  protected readonly total = computed(() => formatMoney(this.balance.data()?.accountBalance));
  protected readonly account = computed((): Line[] => {
    const balance = this.balance.data() ?? {};
    const texts = this.texts().data;
    return [
      { label: texts.txt_def, text: formatMoney(balance.deferral) },
      { label: texts.txt_loan, text: formatMoney(balance.loan) },
      { label: texts.txt_mat, text: formatMoney(balance.match) },
      { label: texts.txt_roll, text: formatMoney(balance.rollOver) },
      { label: texts.txt_ret, text: percent(balance.rateReturn) },
      { label: texts.txt_acc, text: formatMoney(balance.vestedBalance) },
    ];
  });

  protected readonly summary = replyTo(
    () => this.hasPayrollPlan || undefined,
    () => this.service.latestSummary.get(),
  );
  protected readonly year = computed(
    () => this.summary.data()?.employee401kSummary?.at(-1)?.requestedYear,
  );
  /** Those that the employee has made. */
  protected readonly elections = computed((): Line[] => {
    const elected = this.summary.data()?.employee401kDetail?.at(-1);
    const texts = this.texts().data;
    return [
      { label: texts.txt_ele_per, text: percent(elected?.electivePercent) },
      { label: texts.txt_ele_amt, text: formatMoney(elected?.electiveAmount) },
      { label: texts.txt_rot_per, text: percent(elected?.rothPercent) },
      { label: texts.txt_rot_amt, text: formatMoney(elected?.rothAmount) },
    ].filter(({ text }) => text);
  });

  constructor() {
    sharedAmounts();
  }
}

/** "5.25%" of 5.25. */
function percent(value: string | number | null | undefined): string {
  const number = readMoney(value);
  return number === null ? '' : numberText('percent', 2, number / 100);
}
