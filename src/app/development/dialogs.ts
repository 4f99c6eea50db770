import { Component, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from '../core/ui/date-field/date-field';
import { Dialog, DialogFrame, DialogHandle, DialogSize } from '../core/ui/dialog/dialog';
import { SelectBox } from '../core/ui/select-box/select-box';

@Component({
  selector: 'app-sample-dialog',
  imports: [DateField, DialogFrame, FormsModule, SelectBox],
  template: `
    <app-dialog-frame [title]="'Add Division (' + size() + ')'">
      <label class="form-label" for="code">Code</label>
      <input id="code" class="form-control mb-3" />
      <label class="form-label" for="description">Description</label>
      <textarea id="description" class="form-control mb-3" rows="3"></textarea>
      <label class="form-label" for="worksite">Worksite</label>
      <app-select-box
        inputId="worksite"
        class="mb-3"
        [options]="worksites"
        [(ngModel)]="worksite"
      />
      <label class="form-label" for="opened">Opened</label>
      <app-date-field inputId="opened" [(ngModel)]="opened" />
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
  protected readonly worksites = ['Austin', 'Boston', 'Chicago'].map((text) => ({
    value: text,
    text,
  }));
  protected readonly worksite = signal<string | null>(null);
  protected readonly opened = signal<NgbDateStruct | null>(null);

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
