/*
 * Lists the steps of a request in a dialog, each with its action and the facts that apply to it.
 * The steps come from the task itself if it brings them, and otherwise from the back office
 * through `Approver`. The template runs each step through `factsOf`, which picks the labels and
 * leaves out what is empty.
 */
import { Component, inject, input } from '@angular/core';
import { of } from 'rxjs';
import { replyTo } from '../core/back-office/reply';
import { Loaded } from '../core/messages/loaded';
import { ReplyBox } from '../core/messages/reply-box';
import { DialogFrame } from '../core/ui/dialog/dialog';
import { SAY } from '../core/ui/words';
import type { OpenedTask } from './approval-task';
import { Approver, type RequestDetails } from './approver';
import type { AuditStep } from './request-details';

/** The way of a request: who asked, who approved, and who has to. */
@Component({
  selector: 'app-approval-audit-history-modal',
  imports: [DialogFrame, Loaded, ReplyBox],
  template: `
    <app-dialog-frame
      [title]="say('{{type}} - Approval Chain', { type: say(selApprovalInfo().approvalTypeName) })"
    >
      <ng-container *appLoaded="chain; let chain">
        <app-reply-box [of]="chain.message" />
        <ol>
          @for (step of chain.auditInfo; track $index) {
            <li [class]="step.stepAction.toLowerCase()">
              @if (step.stepAction) {
                <h2>{{ say(step.stepAction) }}</h2>
              }
              <dl>
                @for (fact of factsOf(step); track fact.label) {
                  <div>
                    <dt>{{ say(fact.label) }}</dt>
                    <dd>{{ say(fact.text) }}</dd>
                  </div>
                }
              </dl>
            </li>
          }
        </ol>
      </ng-container>
    </app-dialog-frame>
  `,
  styleUrl: './approval-chain.scss',
})
export class ApprovalChain {
  readonly selApprovalInfo = input.required<OpenedTask>();

  private readonly approver = inject(Approver);
  protected readonly say = inject(SAY);

  /**
   * A task with at least one step is answered on the spot with `of`, so both ways give the same
   * shape and the template needn't tell them apart. The leave request goes along only for type
   * "LR"; for other types it is passed as undefined even if the task has one.
   */
  protected readonly chain = replyTo(this.selApprovalInfo, (task) => {
    const { approvalsType, approvalTypeData, auditInfo, leaveRequest } = task;
    return auditInfo.length
      ? of<RequestDetails>({ approvalTypeData, auditInfo })
      : this.approver.details(task, approvalsType === 'LR' ? leaveRequest : undefined);
  });

  /**
   * A waiting step with role "HR" and nobody in `auditCompletedBy` gives just "Role: HR". A
   * submitted step without a comment gives its date and "Submitted by:". The labels within one
   * step differ, as the template tracks by them.
   */
  protected factsOf(step: AuditStep): { label: string; text: string }[] {
    const { stepAction: action, stepRole: role } = step;
    const isTaken = ['SUBMITTED', 'APPROVED', 'DENIED', 'CANCELLED'].includes(action);
    // Only this exact role gets the singular; any other spelling falls to the plural.
    const approvers = role === 'MANAGER PTO Approver' ? 'Approver:' : 'Approvers:';
    return [
      ...(isTaken ? [{ label: 'Date:', text: step.auditDateTime }] : []),
      ...(action === 'REVIEWING' || action === 'WAITING' ? [{ label: 'Role:', text: role }] : []),
      {
        label: action === 'SUBMITTED' ? 'Submitted by:' : approvers,
        text: step.auditCompletedBy,
      },
      ...(isTaken ? [{ label: 'Comment:', text: step.stepComment }] : []),
    ].filter(({ text }) => text);
  }
}
