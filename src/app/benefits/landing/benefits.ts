/*
 * Draws what surrounds the benefits pages and decides which parts of it show, from the menu codes
 * and the current address. The test date runs through a chain: `testDate` holds what the field
 * gives, `testToday` turns it into text and keeps the last valid one, `content` asks for the texts
 * of that day, and `welcome` shapes the reply for the card. The child routes appear in the outlet
 * below.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { filter, map, startWith } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { dayOf } from '../../core/dates/calendar-day';
import { DateFormatter } from '../../core/dates/date-formatter';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { DateField } from '../../core/ui/date-field/date-field';
import { ClientBenefitsPlanService } from '../plans/client-benefits-plan-service';
import { BenefitsContentLinksService, noLink, noMessage } from './benefits-content-links-service';
import { WelcomeCard } from './welcome-card';

/** The frame of the benefits area: the provider's texts and the kinds of plans above each page. */
@Component({
  selector: 'app-benefits',
  imports: [
    DateField,
    GlobalDisplayMessage,
    Loaded,
    NgTemplateOutlet,
    PageHeading,
    RouterLink,
    RouterLinkActive,
    RouterOutlet,
    WelcomeCard,
  ],
  templateUrl: './benefits.html',
  styleUrl: './benefits.scss',
})
export class Benefits {
  private readonly contentLinks = inject(BenefitsContentLinksService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly formatter = inject(DateFormatter);
  private readonly router = inject(Router);
  protected readonly plans = inject(ClientBenefitsPlanService);

  /**
   * The address as a signal. `startWith` supplies a value at once, without which `requireSync`
   * would throw, since the router's events don't replay a navigation that has already ended.
   */
  private readonly url = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url),
    ),
    { requireSync: true },
  );
  protected readonly showsCostSheets = computed(() =>
    this.url().includes('/client/benefits/druv-view-cost-sheets'),
  );
  protected readonly showsReport = computed(() =>
    this.url().includes('/client/benefits/open-enrollment-report'),
  );
  /**
   * The tabs lead between plans only: with access they show at `/client/benefits/medical`, but not
   * at `/client/benefits/open-enrollment-report`.
   */
  protected readonly showsTabs = computed(
    () =>
      this.mayOpen('DOTNETGETACTIVEBENEFITPLANS') && !this.showsCostSheets() && !this.showsReport(),
  );
  /**
   * Each route is a path in `benefits.routes.ts`, so a change there has to be made here as well.
   */
  protected readonly tabs = [
    { name: 'Medical', route: 'medical' },
    { name: 'Ancillary', route: 'ancillary' },
    { name: 'Supplemental', route: 'supplemental' },
  ];

  protected readonly takesTestDate = this.contentLinks.takesTestDate;
  protected readonly testDate = signal(dayOf(new Date()));
  /** While another one is typed, the former date holds. */
  private readonly testToday = linkedSignal<NgbDateStruct | null, string>({
    source: this.testDate,
    // Typing `02/03/2` over a valid date gives `null`, and the former text is returned. As the
    // text is then unchanged, nothing that depends on it runs again. The empty text arises only if
    // there has been no date at all.
    computation: (date, former) => (date ? this.formatter.format(date) : (former?.value ?? '')),
  });

  /**
   * Either code is enough. It is read once, when the frame is created, and `menuAccess` has to be
   * set above it.
   */
  protected readonly hasWelcome = this.mayOpen('BENEFITSENROLLMENTSUB') || this.mayOpen('DRUVSSO');
  /**
   * Follows `testToday` rather than `testDate`, so half-typed dates cause no requests. Where
   * `takesTestDate` is false, the service leaves the date out.
   */
  protected readonly content = replyTo(
    () => (this.hasWelcome ? this.testToday() : undefined),
    (testToday) => this.contentLinks.getContentData(testToday),
  );
  protected readonly welcome = computed(() => {
    // Only the first card is used. Before a reply, or with an empty list of cards, the fallback
    // `{}` leads to an empty title instead of an error.
    const { card1Header, card1Messages, card2Links } = this.content.data()?.contentCards?.[0] ?? {};
    return {
      title: card1Header ?? '',
      entries: allFilled(card1Messages, noMessage).map(
        ({ card1Message: label, card1Link: link }) => ({ label, link }),
      ),
      links: allFilled(card2Links, noLink).map(({ card2Label: label, card2Link: link }) => ({
        label,
        link,
      })),
    };
  });
  protected readonly casePresets = {
    entries: { selectedCaseType: '374', selectedCaseTypeDesc: 'Web Access Add/Change/Delete' },
    links: { selectedCaseType: '203' },
  };

  constructor() {
    // Runs as the frame is created, so that a message from an earlier page doesn't stand above
    // this one.
    inject(DisplayAlertMessageService).resetGlobalMessage();
  }

  private mayOpen(subCode: string): boolean {
    return this.menuAccess.isAllowAccessSecondary('BENEFITSHDR', subCode);
  }
}
