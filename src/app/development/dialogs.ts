import { Component, inject, input, signal } from '@angular/core';
import { Dialog, DialogFrame, DialogHandle, DialogSize } from '../core/ui/dialog/dialog';

@Component({
  selector: 'app-sample-dialog',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="'Add Division (' + size() + ')'">
      <label class="form-label" for="code">Code</label>
      <input id="code" class="form-control mb-3" />
      <label class="form-label" for="description">Description</label>
      <textarea id="description" class="form-control" rows="4"></textarea>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Cancel
        </button>
        <button type="button" class="btn btn-primary" (click)="save()">Save</button>
      </ng-container>
    </app-dialog-frame>
  `,
})
class SampleDialog {
  readonly size = input.required<DialogSize>();

  protected readonly dialog = inject(DialogHandle);
  private readonly dialogs = inject(Dialog);

  protected async save() {
    const answer = await this.dialogs.confirm({
      title: 'Confirmation',
      message: 'Save this division?',
    });
    if (answer === 'Yes') this.dialog.close('saved');
  }
}

@Component({
  selector: 'app-dialogs',
  template: `
    <h1>Dialogs</h1>
    <div class="d-flex flex-wrap gap-2 my-3">
      @for (size of sizes; track size) {
        <button type="button" class="btn btn-primary" (click)="open(size)">Size {{ size }}</button>
      }
      <button type="button" class="btn btn-outline-primary" (click)="confirm()">
        Confirmation
      </button>
      <button type="button" class="btn btn-outline-primary" (click)="notice()">Notice</button>
    </div>
    <p role="status">{{ answer() }}</p>
  `,
})
export class Dialogs {
  protected readonly sizes: DialogSize[] = ['xs', 'sm', 'md', 'lg', 'xl', 'xxl'];
  protected readonly answer = signal('');
  private readonly dialog = inject(Dialog);

  protected async open(size: DialogSize) {
    const result = await this.dialog.open(SampleDialog, { size, inputs: { size } }).result;
    this.answer.set(`Closed with ${result}`);
  }

  protected async confirm() {
    const answer = await this.dialog.confirm({
      title: 'Timesheet Submission',
      message: 'Submit timesheet for Weekly. ',
      buttons: ['SUBMIT', 'CANCEL'],
    });
    this.answer.set(`Answered ${answer}`);
  }

  protected async notice() {
    await this.dialog.notice('The end date must not be before the start date.');
    this.answer.set('Notice read');
  }
}
