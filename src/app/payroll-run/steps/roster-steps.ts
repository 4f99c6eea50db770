import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute, RouterLink, RouterOutlet } from '@angular/router';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import { AlertBox } from '../../core/messages/alert-box';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { ManualCheckSheet } from '../manual-check/manual-check-sheet';
import { ChargeCodes } from '../run-state/charge-codes';
import { PayrollNavbar } from './payroll-navbar';
import { RosterSheet } from './roster-sheet';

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
  ],
  providers: [{ provide: RosterSheet, useFactory: sheetOfRoute }],
  templateUrl: './roster-steps.html',
  styleUrl: './roster-steps.scss',
})
export class RosterSteps {
  protected readonly sheet = inject(RosterSheet);
  protected readonly codes = inject(ChargeCodes);
  private readonly route = inject(ActivatedRoute);

  protected readonly batchList = { name: 'Run Payroll', url: '/client/payroll/run' };
  protected readonly isEntry = computed(() => this.sheet.step() < 3);
  protected readonly note = computed(() => {
    const day = new FormatDatePipe().transform(this.sheet.roster().checkDate);
    const count = this.sheet.unsaved();
    return [
      day && `Paid on ${day}`,
      count && `${count} employee${count === 1 ? '' : 's'} with unsaved changes`,
    ]
      .filter(Boolean)
      .join(' · ');
  });

  constructor() {
    if (!this.sheet.isOpen()) this.sheet.read();
    // Hours and rates may change while the user is elsewhere.
    inject(DestroyRef).onDestroy(() => {
      if (!this.sheet.roster().isManual) this.sheet.forgetRows();
    });
  }

  protected enter(): void {
    this.sheet.enter(this.route.snapshot.firstChild!.data['step']);
  }
}

function sheetOfRoute(): RosterSheet {
  const { batchId } = inject(ActivatedRoute).snapshot.params;
  return batchId === 'Manual' ? new ManualCheckSheet() : new RosterSheet();
}
