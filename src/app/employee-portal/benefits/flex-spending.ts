/*
 * Draws one card for each kind of account that the employee has a right to, and joins to it the
 * partner's figures. The rights give the kinds, the kinds decide whether the partner is asked, and
 * `cards` picks the account for each kind from the reply. A second request brings the plan year
 * and the documents, which the cards share through a single dialog. The cards don't wait for
 * either reply, so they are there while the figures load or when they fail.
 */
import { Component, computed, inject, signal, TemplateRef } from '@angular/core';
import { PlanCard } from '../../benefits/plan-documents/plan-card';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { WageWorksSsoService } from '../../core/partners/wage-works-sso-service';
import { LinkList } from '../../core/ui/card/link-list';
import { Dialog, DialogFrame, type DialogHandle } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { ActivePlansNote } from './active-plans-note';
import { EmployeeBenefitsPlanService, noLink } from './employee-benefits-plan-service';
import { wordsFor } from './plan-kinds';
import {
  accountKinds,
  accountOf,
  getTotalContribution,
  hasEnded,
  type AccountEntry,
  type AccountKind,
} from './spending-accounts';

/**
 * The sum is put on the entry itself because the record fields look up their values by name.
 */
type ShownAccount = AccountEntry & { total: number };

/** The partner's documents for employees; it has others. */
const documentNames = [
  'WageWorks FAQs',
  'WageWorks Quick Start Guide',
  'WageWorks Mobile App Brochure',
];

/** The accounts for care and commuting that a partner keeps, each with its figures of the year. */
@Component({
  selector: 'app-benefits-flex-spending',
  imports: [
    ActivePlansNote,
    DialogFrame,
    LinkList,
    Loaded,
    PageHeading,
    PlanCard,
    RecordFields,
    ReplyBox,
    TelvaroLoader,
  ],
  template: `
    <app-page-heading [text]="i18.comp_benefits().txt_nav_flex" />
    <app-active-plans-note />
    <app-reply-box [of]="enrollment.message()" />
    <div class="plan-cards">
      @for (card of cards(); track card.kind) {
        <app-plan-card
          [title]="card.title"
          [planYear]="planYear()"
          [words]="card.words"
          (details)="openDocuments(card.title, documentsDialog)"
        >
          @if (enrollment.isLoading()) {
            <app-telvaro-loader [isLoading]="true" />
          } @else if (card.account; as account) {
            <app-record-fields [record]="account" [fields]="fieldsOf(account)" />
          }
          <button
            cardButton
            type="button"
            class="btn btn-outline-primary"
            (click)="wageWorks.onClickWageWorksSso()"
          >
            {{ texts().txt_btn_carr_website }}
          </button>
        </app-plan-card>
      }
    </div>
    <ng-template #documentsDialog>
      <app-dialog-frame [title]="openedCard()">
        <ng-container *appLoaded="links">
          @if (documents().length) {
            <app-link-list [links]="documents()" />
          } @else {
            <p class="mb-0">{{ texts().txt_no_docs }}</p>
          }
        </ng-container>
      </app-dialog-frame>
    </ng-template>
  `,
  styleUrl: './plan-cards.scss',
})
export class FlexSpending {
  private readonly dialog = inject(Dialog);
  private readonly menuAccess = inject(MenuAccess);
  private readonly service = inject(EmployeeBenefitsPlanService);
  protected readonly wageWorks = inject(WageWorksSsoService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_benefits_card;

  /**
   * Worked out once, when the component is made. The cards follow the order of the keys in
   * `accountKinds`.
   */
  private readonly kinds = (Object.keys(accountKinds) as AccountKind[]).filter((kind) =>
    this.menuAccess.isAllowAccessESWSecondary(kind),
  );
  /**
   * Gives `undefined` rather than false when there are no kinds, which stands for having nothing
   * to ask about.
   */
  protected readonly enrollment = replyTo(
    () => this.kinds.length > 0 || undefined,
    () => this.service.getWageWorksEnrollmentData(),
  );
  /**
   * Without a reply the entries are empty, so the cards keep their titles but have no account and
   * the words for somebody not enrolled. An account that ended on 12/31/2024 also gets those
   * words, yet its figures are still shown.
   */
  protected readonly cards = computed(() => {
    const entries = this.enrollment.data()?.accounts ?? [];
    return this.kinds.map((kind) => {
      const account = accountOf(kind, entries);
      return {
        kind,
        title: this.i18.comp_benefits().kinds[kind],
        words: wordsFor(!!account && !hasEnded(account), this.texts()),
        account: account && { ...account, total: getTotalContribution(account) },
      };
    });
  });

  /**
   * Asked for with the page and not with the dialog, since the cards need the plan year from the
   * same reply.
   */
  protected readonly links = replyTo(
    () => true,
    () => this.service.getFsaHsaLinks(),
  );
  /**
   * The year and the documents both come from this first entry, so they belong together.
   */
  private readonly offered = computed(() => this.links.data()?.fsaHsaLinks?.[0]);
  protected readonly planYear = computed(() => this.offered()?.planYear);
  /**
   * A label has to match one of `documentNames` to the letter; a link with another label is left
   * out.
   */
  protected readonly documents = computed(() =>
    allFilled(this.offered()?.fsaHsaLinks, noLink)
      .filter(({ label }) => documentNames.includes(label))
      .map(({ label, link }) => ({ name: label, address: link })),
  );
  protected readonly openedCard = signal('');

  /**
   * An amount that is missing or empty hides its line, while the text "0" counts as an amount. The
   * total hangs on the election: without one, it stays hidden even if something was paid in. The
   * cast is needed because the names in `field` widen to plain strings, so the compiler doesn't
   * check them against `ShownAccount`.
   */
  protected fieldsOf({ AvailableBalance, ElectionAmount }: ShownAccount) {
    const texts = this.texts();
    const hasElection = !!ElectionAmount;
    return [
      { label: texts.txt_avail, field: 'AvailableBalance', visible: !!AvailableBalance },
      { label: texts.txt_emp_cont, field: 'ElectionAmount', visible: hasElection },
      { label: texts.txt_ytd, field: 'total', visible: hasElection },
    ].map((field) => ({ ...field, format: 'currency' }) as RecordField<ShownAccount>);
  }

  /** All accounts have the same. */
  protected openDocuments(title: string, dialog: TemplateRef<{ $implicit: DialogHandle }>): void {
    // Set before the dialog opens, because the one template serves every card and takes its
    // heading from here.
    this.openedCard.set(title);
    this.dialog.open(dialog, { size: 'sm' });
  }
}
