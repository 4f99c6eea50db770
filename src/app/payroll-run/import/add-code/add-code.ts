import { Component, computed, input, output } from '@angular/core';
import { replyTo } from '../../../core/back-office/reply';
import { CodeForm } from '../../../setup/code-table/code-form';
import {
  departments,
  divisions,
  projects,
  type CodeKind,
} from '../../../setup/code-table/code-kinds';
import type { NewCodeKind } from '../review/fix-lists';

export interface AddedCode {
  code: string;
  description: string;
}

/** Creates a code that an import names and the client doesn't have yet. */
@Component({
  selector: 'app-payroll-run-timesheet-import-jobcosting-codes',
  imports: [CodeForm],
  template: `
    <app-code-form
      [kind]="kind()"
      [reply]="codes"
      [closeAfter]="5000"
      (saved)="addCodeModalClosed.emit($event)"
    />
  `,
})
export class AddCode {
  readonly selctedJobCostingCode = input.required<NewCodeKind>();
  /** Once the code is saved; the dialog stays a little to say so. */
  readonly addCodeModalClosed = output<AddedCode>();

  private readonly kinds = {
    ADD_DEPARTMENT: departments(),
    ADD_DIVISION: divisions(),
    ADD_PROJECT: projects(),
  };
  protected readonly kind = computed((): CodeKind => {
    const kind = this.kinds[this.selctedJobCostingCode()];
    // An import doesn't say whether the code is obsolete.
    return { ...kind, set: (code) => kind.set({ ...code, obsolete: undefined }) };
  });
  protected readonly codes = replyTo(this.kind, (kind) => kind.get());
}
