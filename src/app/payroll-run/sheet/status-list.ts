import { afterNextRender, Component, inject, input } from '@angular/core';
import { DialogFrame, DialogHandle, ReadFirst, type Dialog } from '../../core/ui/dialog/dialog';
import { Unread } from '../../core/ui/unread';

/** What the back office says about the employees of a timesheet that it didn't take, and of the others. */
@Component({
  selector: 'app-status-list',
  hostDirectives: [Unread],
  imports: [DialogFrame, ReadFirst],
  template: `
    <app-dialog-frame [title]="title()">
      <h2 class="h3">Issues / Warnings</h2>
      <ul appReadFirst class="mb-0" [id]="issuesId">
        @for (issue of issues(); track $index) {
          <li>{{ issue }}</li>
        }
      </ul>
      @if (updates().length) {
        <h2 class="h3 mt-3">Saved</h2>
        <ul class="mb-0">
          @for (update of updates(); track $index) {
            <li>{{ update }}</li>
          }
        </ul>
      }
      <ng-container dialogFooter>
        @if (next(); as next) {
          <button type="button" class="btn btn-outline-primary" (click)="handle.close(true)">
            {{ next }}
          </button>
        }
        <button type="button" class="btn btn-primary" (click)="handle.close()">
          {{ buttonText() }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class StatusList {
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);
  protected readonly issuesId = `${this.handle.titleId}-issues`;

  readonly issues = input.required<readonly string[]>();
  readonly updates = input<readonly string[]>([]);
  /** Names what the user was about to see; the list closes with `true` when they still want to. */
  readonly next = input<string>();
  readonly title = input('Employee Status List');
  readonly buttonText = input('Fix Issues');

  constructor() {
    afterNextRender(() => this.handle.describeBy(this.issuesId));
  }
}

/** Without a text the screen closed before the answer came. Answers whether the user goes on to what is `next`. */
export async function showStatus(
  dialog: Dialog,
  text = '',
  more: { updates?: readonly string[]; next?: string } = {},
): Promise<boolean> {
  if (!text) return false;
  await dialog.afterEntry();
  const inputs = { issues: text.split('\n'), ...more };
  return !!(await dialog.open<boolean>(StatusList, { size: 'lg', inputs }).result);
}
