import { Component, inject, signal } from '@angular/core';
import type { Saved } from '../core/back-office/save';
import { Dialog } from '../core/ui/dialog/dialog';
import { CheckMemo } from './check-memo';

/** No save of a timesheet takes a memo, so the steps of a payroll run don't offer it. */
@Component({
  selector: 'app-check-memo-page',
  template: `
    <h1>Check memo</h1>
    <button type="button" class="btn btn-primary" (click)="open()">Check Memo</button>
    <p class="mt-3" role="status">{{ checkMemo() }}</p>
  `,
})
export class CheckMemoPage {
  private readonly dialog = inject(Dialog);
  protected readonly checkMemo = signal('');

  protected async open(): Promise<void> {
    const employee = { employeeName: 'Abbott, Omar', checkMemo: this.checkMemo() };
    const saved = await this.dialog.open<Saved<{ checkMemo: string }>>(CheckMemo, {
      size: 'sm',
      inputs: { employee },
    }).result;
    if (saved) this.checkMemo.set(saved.data.checkMemo);
  }
}
