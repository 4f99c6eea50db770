import { NgTemplateOutlet } from '@angular/common';
import {
  afterEveryRender,
  Component,
  computed,
  DestroyRef,
  DOCUMENT,
  effect,
  ElementRef,
  inject,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, RouterLink, RouterOutlet } from '@angular/router';
import { AlertBox } from '../../core/messages/alert-box';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { isFocusFree } from '../../core/page/free-focus';
import { PageHeading } from '../../core/page/page-heading';
import { windowMatches } from '../../core/page/window-matches';
import { joined } from '../../core/ui/text/texts';
import { Unread } from '../../core/ui/unread';
import { ManualCheckSheet } from '../manual-check/manual-check-sheet';
import { ChargeCodes } from '../run-state/charge-codes';
import { RosterSheet } from '../sheet/roster-sheet';
import { PayrollNavbar, stepNames } from './payroll-navbar';

/** The frame of a roster's steps: where one is, the ways on, and the step itself once the rows are in. */
@Component({
  selector: 'app-roster-steps',
  imports: [
    AlertBox,
    GlobalDisplayMessage,
    NgTemplateOutlet,
    PageHeading,
    PayrollNavbar,
    ReplyBox,
    RouterLink,
    RouterOutlet,
    TelvaroLoader,
    Unread,
  ],
  providers: [
    { provide: RosterSheet, useFactory: sheetOfRoute },
    // For the steps that only a manual check has.
    { provide: ManualCheckSheet, useExisting: RosterSheet },
  ],
  templateUrl: './roster-steps.html',
  styleUrl: './roster-steps.scss',
})
export class RosterSteps {
  protected readonly sheet = inject(RosterSheet);
  protected readonly codes = inject(ChargeCodes);
  private readonly document = inject(DOCUMENT);
  private readonly route = inject(ActivatedRoute);

  protected readonly stepNames = stepNames;
  protected readonly batchList = { name: 'Run Payroll', url: '/client/payroll/run' };
  protected readonly isPhone = windowMatches('(max-width: 575.98px)');
  protected readonly isEntry = computed(() => this.sheet.step() < 3);
  protected readonly isSubmitted = computed(
    () => this.sheet.step() < 4 && this.sheet.roster().statusCode === 'TS.READY',
  );
  protected readonly note = computed(() => {
    const day = this.sheet.checkDate();
    const count = this.sheet.unsaved();
    return joined(
      ' · ',
      day && `Paid on ${day}`,
      count ? `${count} employee${count === 1 ? '' : 's'} with unsaved changes` : '',
    );
  });

  private readonly content = viewChild<ElementRef<HTMLElement>>('content');
  private readonly hasMouse = windowMatches('(pointer: fine)');
  private isStepNew = false;
  /** The button that led here may have stayed. */
  private isEntered = true;
  /** A notice lies above the step, or has yet to give the focus back. */
  private isCovered = false;

  constructor() {
    inject(DisplayAlertMessageService).resetGlobalMessage();
    afterEveryRender({ read: () => this.leadToStep() });
    // Whoever gets a manual check is chosen, and changed, by a button that goes.
    const hasRows = computed(() => !!this.sheet.rows().length);
    effect(() => {
      hasRows();
      this.isStepNew = true;
    });
    if (!this.sheet.isOpen()) this.sheet.read();
    // Hours and rates may change while the user is elsewhere.
    inject(DestroyRef).onDestroy(() => {
      if (!this.sheet.roster().isManual) this.sheet.forgetRows();
    });
  }

  protected enter(): void {
    this.sheet.enter(this.route.snapshot.firstChild!.data['step']);
    this.isStepNew = true;
    this.isEntered = true;
  }

  /** To its first hours, also locked ones: a list begins with that person. Else to the step, so that it is read out. */
  private leadToStep(): void {
    const content = this.content()?.nativeElement;
    if (!this.isStepNew || !content || content.inert) return;
    // Whoever began to type too early reads that first.
    if (this.document.querySelector('ngb-modal-window')) {
      this.isCovered = true;
      return;
    }
    if (this.isCovered) {
      setTimeout(() => {
        this.isCovered = false;
        this.leadToStep();
      });
      return;
    }
    const { activeElement: focused } = this.document;
    this.isStepNew =
      isFocusFree(this.document) || (this.isEntered && !!focused?.closest('.ways button'));
    this.isEntered = false;
    if (!this.isStepNew) return;
    // On a phone the keys would come up and cover the rows.
    const hours = this.hasMouse() ? content.querySelector<HTMLElement>('[data-editor]') : null;
    (hours ?? content).focus({ preventScroll: true });
  }
}

function sheetOfRoute(): RosterSheet {
  const { batchId } = inject(ActivatedRoute).snapshot.params;
  return batchId === 'Manual' ? new ManualCheckSheet() : new RosterSheet();
}
