import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { form, FormField, pattern, required } from '@angular/forms/signals';
import type { Observable } from 'rxjs';
import { saver } from '../../../core/back-office/save';
import { AlertBox } from '../../../core/messages/alert-box';
import { DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { TextField } from '../../../core/ui/field/text-field';
import { askBeforeLeaving } from '../../../core/unsaved-work/unsaved-work';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import type { NewCodeKind } from '../review/fix-lists';

export interface AddedCode {
  code: string;
  description: string;
}

const empty = {
  code: '',
  description: '',
  perDiem: '',
  glSegmentCode1: '',
  glSegmentCode2: '',
  certifiedPayroll: false,
  projectLocation: '',
  projectContractNumber: '',
};

/** Creates a code that an import names and the client doesn't have yet. */
@Component({
  selector: 'app-payroll-run-timesheet-import-jobcosting-codes',
  imports: [AlertBox, DialogFrame, FormField, TextField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); confirm()">
      <app-dialog-frame [title]="'Add ' + name() + ' Code'">
        @if (saving.message(); as message) {
          <app-alert-box [type]="message.type" [text]="message.text" />
        }
        <div class="vstack gap-3" [inert]="isHeld()">
          <app-text-field [label]="name() + ' Code'" [formField]="form.code" />
          <app-text-field [label]="name() + ' Description'" [formField]="form.description" />
          @switch (selctedJobCostingCode()) {
            @case ('ADD_DEPARTMENT') {
              <app-text-field label="Per Diem" [formField]="form.perDiem" />
              <app-text-field label="GL Segment 1" [formField]="form.glSegmentCode1" />
              <app-text-field label="GL Segment 2" [formField]="form.glSegmentCode2" />
            }
            @case ('ADD_DIVISION') {
              <app-text-field label="GL Segment Code" [formField]="form.glSegmentCode1" />
            }
            @case ('ADD_PROJECT') {
              <label class="form-check">
                <input
                  type="checkbox"
                  class="form-check-input"
                  [formField]="form.certifiedPayroll"
                />
                Certified Payroll
              </label>
              <app-text-field label="Project Location" [formField]="form.projectLocation" />
              <app-text-field
                label="Certified Contractor Name"
                [formField]="form.projectContractNumber"
              />
            }
          }
        </div>
        <ng-container dialogFooter>
          <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
            {{ isAdded() ? 'Close' : 'Cancel' }}
          </button>
          <button type="submit" class="btn btn-primary" [disabled]="form().invalid() || isHeld()">
            @if (saving.isSaving()) {
              <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
            }
            Confirm
          </button>
        </ng-container>
      </app-dialog-frame>
    </form>
  `,
})
export class AddCode {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  protected readonly dialog = inject(DialogHandle);

  readonly selctedJobCostingCode = input.required<NewCodeKind>();
  /** Once the code is saved; the dialog stays a little to say so. */
  readonly addCodeModalClosed = output<AddedCode>();

  protected readonly name = computed(() => names[this.selctedJobCostingCode()]);
  protected readonly form = form(signal(empty), ({ code, description }) => {
    required(code);
    pattern(code, /^[A-Za-z0-9-/]*$/, {
      message:
        'Invalid character(s) or space entered. Only dash(-) and forward slash(/) are allowed.',
    });
    required(description);
  });
  protected readonly saving = saver();
  protected readonly isAdded = signal(false);
  protected readonly isHeld = computed(() => this.saving.isSaving() || this.isAdded());
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    askBeforeLeaving(() => this.form().dirty() && !this.isAdded());
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
  }

  protected async confirm(): Promise<void> {
    if (this.form().invalid() || this.isHeld()) return;
    if (!(await this.saving.send(this.save()))) return;
    this.isAdded.set(true);
    const { code, description } = this.form().value();
    this.addCodeModalClosed.emit({ code, description });
    this.closing = setTimeout(() => this.dialog.close(), 5000);
  }

  private save(): Observable<unknown> {
    const { code, description, certifiedPayroll, ...texts } = this.form().value();
    const { glSegmentCode1, glSegmentCode2 } = texts;
    const recordChecksum = '0';
    switch (this.selctedJobCostingCode()) {
      case 'ADD_DEPARTMENT':
        return this.importService.setDepartmentsData({
          departmentCode: code,
          departmentDescription: description,
          perDiem: texts.perDiem,
          glSegmentCode1,
          glSegmentCode2,
          miscSegmentCodes: [],
          recordChecksum,
        });
      case 'ADD_DIVISION':
        return this.importService.setDivisionsData({
          divisionCode: code,
          divisionDescription: description,
          glSegmentCode1,
          glSegmentCode2,
          glSegmentCode3: '',
          recordChecksum,
        });
      case 'ADD_PROJECT':
        return this.importService.setProjectsData({
          projectCode: code,
          projectDescription: description,
          certifiedPayroll,
          projectLocation: texts.projectLocation,
          projectContractNumber: texts.projectContractNumber,
          recordChecksum,
        });
    }
  }
}

const names: Record<NewCodeKind, string> = {
  ADD_DEPARTMENT: 'Department',
  ADD_DIVISION: 'Division',
  ADD_PROJECT: 'Project',
};
