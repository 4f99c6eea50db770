/*
 * Turns the given entries into items that carry all that is needed to show and follow them: the
 * label without its leading breaks, an action if the link has one, and whether it leads outside.
 * Two links run code instead of naming a page: one opens the sign-on of the client site, the other
 * a dialog that may end with a new support case.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { CasePresets } from '../../support/case/support-case';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { ClientSite } from '../../core/partners/client-site';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { WebLink } from '../../core/ui/text/web-link';

interface WelcomeEntry {
  /** Markup */
  label: string;
  /**
   * Has to be a string, if only an empty one, since `items` calls includes on it.
   */
  link: string;
}

/**
 * Without the g flag, test() keeps no position between calls, so one expression can serve each
 * label. '<br/> <BR>Hi' matches up to 'Hi'; a break further on in the text stays.
 */
const firstBreaks = /^(\s*<br\s*\/?>)+/i;

/** What the provider has to say about benefits, and where it leads; with a title or without. */
@Component({
  selector: 'app-benefits-welcome-card',
  imports: [NothingHere, RouterLink, SafeHtml, TextLinks, WebLink],
  templateUrl: './welcome-card.html',
  styleUrl: './welcome-card.scss',
})
export class WelcomeCard {
  private readonly clientSite = inject(ClientSite);
  private readonly dialog = inject(Dialog);
  private readonly message = inject(DisplayAlertMessageService);
  protected readonly router = inject(Router);

  readonly title = input('');
  readonly entries = input.required<readonly WelcomeEntry[]>();
  /** The type of the support case that asks for other users of DRUV. */
  readonly casePresets = input.required<CasePresets>();

  /**
   * Entries with an empty label are dropped. `isApart` is read from the label as it came, because
   * the trimmed one has lost the breaks that tell it. `actions` is declared below, which works
   * because a computed runs only when it is first read.
   */
  protected readonly items = computed(() =>
    this.entries()
      .filter(({ label }) => label)
      .map(({ label, link }) => ({
        label: label.replace(firstBreaks, ''),
        isApart: firstBreaks.test(label),
        link,
        open: this.actions[link],
        isOutside: link.includes('http'),
      })),
  );

  /** Links that are no pages. */
  private readonly actions: Partial<Record<string, () => void>> = {
    '/client/benefits/druvsso': () =>
      this.clientSite.open('com.telvaro.sso.controllers.DruvManagementServlet'),
    '/client/benefits/druv-users-report': () => this.getDruvUserSecurityReportData(),
  };

  private async getDruvUserSecurityReportData(): Promise<void> {
    const inputs = { presets: this.casePresets() };
    // Loaded on demand, so the dialog's code isn't fetched until somebody opens it.
    const { DruvUsers } = await import('./druv-users');
    // Waits until the dialog is closed; without a case number there is no message.
    const caseNumber = await this.dialog.open<string>(DruvUsers, { size: 'xl', inputs }).result;
    if (caseNumber) this.message.showSuccess(`Case ${caseNumber} has been created.`);
  }
}
