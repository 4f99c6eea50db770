/*
 * Opens the large dialog for employer copies from a single button. Its result isn't used, so
 * nothing on this page changes when the dialog closes.
 */
import { Component, inject } from '@angular/core';
import { Dialog } from '../core/ui/dialog/dialog';
import { YearEndW2sEmployersCopy } from './year-end-w2s-employers-copy';

/** Needs a client user's session. */
@Component({
  selector: 'app-employer-copies-page',
  template: `
    <h1>Employer copies of stored W-2s</h1>
    <button type="button" class="btn btn-primary" (click)="open()">Tax Statements</button>
  `,
})
export class EmployerCopiesPage {
  private readonly dialog = inject(Dialog);

  protected open(): void {
    this.dialog.open(YearEndW2sEmployersCopy, { size: 'lg' });
  }
}
