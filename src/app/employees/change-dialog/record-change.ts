import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { finalize, type Observable } from 'rxjs';
import type { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import type { Fact } from '../../core/ui/field/clashes';
import { Icon } from '../../core/ui/icon/icon';
import { ClientEmployeeService } from '../client-employee-service';
import { approvalTypes } from './approvals';
import { titleOf } from './title';

/**
 * A dialog that changes one record of an employee: `actions/allocations/employee-allocations` shows how. It
 * reads, sends and asks as `app-form-dialog` does; the answer stands in it until it closes. Lists of lines have
 * `app-list-change`, with `actions/hr-changes/event-assignment` as the example.
 */
@Component({
  selector: 'app-record-change',
  imports: [FormDialog, Icon],
  template: `
    <app-form-dialog
      [saveText]="saveText()"
      [title]="title()"
      [form]="form()"
      [record]="record()"
      [save]="send"
      [hasChanges]="hasChanges()"
      [isNew]="isNew()"
      [once]="!!approval()"
      [facts]="facts()"
      [closeAfter]="closeAfter()"
      (saved)="saved.emit()"
    >
      @if (approval(); as text) {
        <span
          dialogMark
          class="ms-auto fs-4 text-primary"
          role="img"
          [title]="text"
          [attr.aria-label]="text"
        >
          <app-icon name="shield-check" />
        </span>
      }
      <ng-content />
    </app-form-dialog>
  `,
})
export class RecordChange<Model> {
  readonly action = input.required<string>();
  readonly employee = input.required<SelectedEmployee>();
  readonly record = input.required<ReturnType<typeof replyTo>>();
  readonly form = input.required<FieldTree<Model>>();
  readonly save = input.required<() => Observable<unknown>>();
  readonly saveText = input('Confirm');
  /** How much of the employee's name the title shows. */
  readonly nameLength = input(25);
  readonly closeAfter = input(5000);
  /** For a record whose stored values would do: Confirm waits until the user has changed one. */
  readonly hasChanges = input(true);
  /**
   * For what adds to a record that it doesn't read: it could be added twice. So could a request for an
   * approval, which the record doesn't show.
   */
  readonly isNew = input(false, { transform: booleanAttribute });
  /** What stands beside the fields of a record that the form doesn't edit. */
  readonly facts = input<readonly Fact[]>([]);
  /** The types of approval that the change may need, each with the name of the change. */
  readonly approvals = input<Record<string, string>>({});
  /** The employee search shows something of the record. */
  readonly changesSearch = input(false, { transform: booleanAttribute });
  readonly saved = output();

  private readonly authService = inject(AuthService);
  private readonly employees = inject(ClientEmployeeService);

  protected readonly title = computed(() =>
    titleOf(this.action(), this.employee(), this.nameLength()),
  );
  protected readonly approval = computed(() => {
    const held = approvalTypes(this.authService, this.employee());
    const names = Object.entries(this.approvals())
      .filter(([approvalType]) => held.includes(approvalType))
      .map(([, name]) => name);
    return names.length && `${names.join(' and ')} approval${names.length > 1 ? 's' : ''}`;
  });

  /** Part of a refused change may be stored, and all of one without an answer. */
  protected readonly send = () => this.save()().pipe(finalize(() => this.refreshSearch()));

  private refreshSearch(): void {
    // A change that waits for approval shows nowhere yet.
    if (this.changesSearch() && !this.approval()) this.employees.refreshEmployee(this.employee());
  }
}
