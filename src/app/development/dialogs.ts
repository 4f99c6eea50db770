/*
 * Offers a button for each dialog size, a confirmation, a notice, and a list of divisions to add
 * to or edit. Dialogs opens everything through the Dialog service and shows the answers in a
 * status line. SampleDialog is the form behind the size buttons and opens a second dialog of its
 * own before it saves. Divisions are not passed back by their dialogs: list and dialogs all work
 * on SampleDivisions.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { filter, from, map } from 'rxjs';
import { GlobalDisplayMessage } from '../core/messages/global-display-message';
import { DateField } from '../core/ui/date-field/date-field';
import { Dialog, DialogSize } from '../core/ui/dialog/dialog';
import { FormDialog } from '../core/ui/dialog/form-dialog';
import { TextField } from '../core/ui/field/text-field';
import { SelectBox } from '../core/ui/select-box/select-box';
import { AddDivision, EditDivision } from './division-dialogs';
import { SampleDivisions } from './sample-divisions';

/** Asks before it saves. */
@Component({
  selector: 'app-sample-dialog',
  imports: [DateField, FormDialog, FormField, SelectBox, TextField],
  template: `
    <app-form-dialog
      [title]="'Add Division (' + size() + ')'"
      [form]="form"
      [record]="null"
      [save]="save"
      isNew
    >
      <app-text-field label="Code" [formField]="form.code" />
      <app-text-field label="Description" [rows]="3" [formField]="form.description" />
      <app-select-box label="Worksite" [options]="worksites" [formField]="form.worksite" />
      <app-date-field label="Opened" [formField]="form.opened" />
    </app-form-dialog>
  `,
})
export class SampleDialog {
  readonly size = input.required<DialogSize>();

  private readonly dialog = inject(Dialog);
  protected readonly worksites = ['Austin', 'Boston', 'Chicago'].map((text) => ({
    value: text,
    text,
  }));
  /**
   * No rules are passed, so nothing here makes a field required. The list and the date start as
   * null, which stands for no choice; the casts keep their types wide enough for a later value.
   */
  protected readonly form = form(
    signal({
      code: '',
      description: '',
      worksite: null as string | null,
      opened: null as NgbDateStruct | null,
    }),
  );
  /**
   * Turns the answer into a stream that the form dialog can take as a save. "Yes" becomes a
   * success message; any other answer is filtered out, so no result is passed on. Nothing is
   * stored.
   */
  protected readonly save = () =>
    from(this.dialog.confirm({ title: 'Confirmation', message: 'Save this division?' })).pipe(
      filter((answer) => answer === 'Yes'),
      map(() => ({ successMsg: 'Saved' })),
    );
}

@Component({
  selector: 'app-dialogs',
  imports: [GlobalDisplayMessage],
  template: `
    <h1>Dialogs</h1>
    <app-global-display-message />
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

    <h2>Divisions</h2>
    <ul>
      @for (division of divisions(); track division.code) {
        <li>
          {{ division.description }}
          <button type="button" class="btn btn-link" (click)="edit(division.code)">
            Edit {{ division.code }}
          </button>
        </li>
      }
    </ul>
    <button type="button" class="btn btn-outline-primary" (click)="add()">Add Division</button>
    <p class="form-text">Code 010 is refused; for LOST the answer gets lost.</p>
  `,
})
export class Dialogs {
  protected readonly sizes: DialogSize[] = ['xs', 'sm', 'md', 'lg', 'llg', 'xl', 'xxl', '95-width'];
  /**
   * Holds the service's signal itself and not a copy of its value, so the template follows later
   * changes.
   */
  protected readonly divisions = inject(SampleDivisions).all;
  protected readonly answer = signal('');
  private readonly dialog = inject(Dialog);

  protected open(size: DialogSize) {
    // The size is passed twice: once to the service for the window, once as the input that
    // SampleDialog requires for its title.
    this.dialog.open(SampleDialog, { size, inputs: { size } });
  }

  protected add() {
    this.dialog.open(AddDivision);
  }

  protected edit(code: string) {
    // Hands over the code alone; the dialog reads the record by itself.
    this.dialog.open(EditDivision, { inputs: { code } });
  }

  protected async confirm() {
    // Names its own buttons, so the answer here isn't the "Yes" that SampleDialog looks for.
    const answer = await this.dialog.confirm({
      message: 'Submit timesheet for Weekly. ',
      buttons: ['SUBMIT', 'CANCEL'],
    });
    this.answer.set(`Answered ${answer}`);
  }

  protected async notice() {
    // The status line changes only after the notice's promise has resolved. If it were rejected,
    // the line would keep its old text.
    await this.dialog.notice('The end date must not be before the start date.');
    this.answer.set('Notice read');
  }
}
