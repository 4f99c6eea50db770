import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { of } from 'rxjs';
import { replyTo } from '../core/back-office/reply';
import { saver, type SaveMessage } from '../core/back-office/save';
import { inTime } from '../core/back-office/sending';
import { Loaded } from '../core/messages/loaded';
import { ReplyBox } from '../core/messages/reply-box';
import { SvSessionService } from '../core/session/sv-session-service';
import { settings } from '../core/settings';
import { Dialog } from '../core/ui/dialog/dialog';
import { RadioField } from '../core/ui/field/radio-field';
import { RecordFields, type RecordField } from '../core/ui/field/record-fields';
import { TextField } from '../core/ui/field/text-field';
import { SAY } from '../core/ui/words';
import { CharacterWarning, isAllowed } from '../core/ui/text/character-warning';
import { ApprovalChain } from './approval-chain';
import { worded, type ApprovalTask } from './approval-task';
import { Approver, type RequestDetails } from './approver';
import { isListed, type TaskList } from './task-list';
import { TasksService } from './tasks-service';

/** One request, in the opened row of a list: the user reads it, and may approve or deny it. */
@Component({
  selector: 'app-approval-request-modal',
  imports: [Loaded, RadioField, RecordFields, ReplyBox, TextField],
  templateUrl: './approval-request.html',
  styles: `
    .value {
      white-space: pre-line;
    }
  `,
})
export class ApprovalRequest {
  private readonly approver = inject(Approver);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialog = inject(Dialog);
  protected readonly say = inject(SAY);
  protected readonly worded = worded;
  private readonly tasksService = inject(TasksService);

  readonly selApprovalInfo = input.required<ApprovalTask>();
  /** The list that it stands in. */
  readonly list = input.required<TaskList>();
  /** Offers the decision, as long as the request waits for one. */
  readonly canDecide = input(false);
  /** What the user is about to decide, and why: theirs until they close the request, wherever its row is. */
  readonly denies = model(false);
  readonly notes = model('');
  /** The user has done with it. */
  readonly pendingApprovalCancel = output<true>();

  /** Read once: a newer version of the row doesn't disturb the user. */
  protected readonly details = replyTo(
    () => this.selApprovalInfo().key,
    () => {
      const task = this.selApprovalInfo();
      const { approvalTypeData, auditInfo } = task;
      return approvalTypeData.length
        ? of<RequestDetails>({ approvalTypeData, auditInfo })
        : this.approver.details(task);
    },
  );
  protected readonly choices = computed(() => [
    { value: false, text: this.say('Approve') },
    { value: true, text: this.say('Deny for the following reason(s)') },
  ]);

  protected readonly saving = saver();
  private readonly isDecided = signal(false);
  protected readonly isDeciding = this.tasksService.inProgressApproval;
  /** Nobody decides on what they couldn't read. */
  private readonly isRead = computed(() => {
    const details = this.details.data();
    return !!details && details.message?.type !== 'warning';
  });
  private readonly isListed = computed(() => isListed(this.list(), this.selApprovalInfo()));
  protected readonly isOpen = computed(
    () => this.canDecide() && this.isRead() && !this.isDecided() && this.isListed(),
  );

  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
  protected readonly summary: RecordField<ApprovalTask>[] = [
    { label: 'Employee ID:', field: 'approvalsEmployeeId' },
    { label: 'Status:', field: 'approvalStatus' },
    { label: 'Status Date:', field: 'approvalsDate' },
    { label: 'Completed By:', field: 'approvalCompletedBy' },
  ];

  protected readonly message = computed((): SaveMessage | undefined => {
    const told = this.saving.message();
    if (!told && this.isDecided()) {
      // Others may still have to approve it.
      const text = this.denies() ? 'The request has been denied.' : 'Your approval has been saved.';
      return { type: 'success', text: this.say(text), outcome: 'saved' };
    }
    // Who has decided, its list can't tell.
    const isLost = told?.outcome === 'failed' || told?.outcome === 'unanswered';
    return isLost && !this.isListed()
      ? {
          ...told,
          text: 'We do not know whether your decision counted: this request is no longer in your list, and somebody else may have decided. Its approval chain tells what became of it.',
        }
      : told;
  });

  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    this.destroyRef.onDestroy(() => {
      clearTimeout(this.closing);
      this.isDeciding.set(false);
    });
  }

  protected choose(denies: boolean | null): void {
    this.denies.set(!!denies);
    if (!denies) this.notes.set('');
  }

  protected async submit(): Promise<void> {
    if (this.isDeciding()) return;
    const [task, notes, denies] = [this.selApprovalInfo(), this.notes(), this.denies()];
    if (!isAllowed(notes)) {
      this.dialog.open(CharacterWarning);
      return;
    }
    this.isDeciding.set(true);
    const decided = await this.saving.send(this.approver.decide(task, denies ? notes : undefined));
    // Its way goes on, whoever has decided.
    task.auditInfo = [];
    const reading = this.list().reload();
    // The user has left the request.
    if (this.destroyRef.destroyed) return;
    if (!decided) {
      // Only the list tells whether the request still waits.
      await inTime(reading);
      this.isDeciding.set(false);
      return;
    }
    this.isDecided.set(true);
    this.notes.set('');
    this.closing = setTimeout(
      () => this.pendingApprovalCancel.emit(true),
      settings.setTimeSuccessMsg,
    );
  }

  protected openChain(): void {
    this.dialog.open(ApprovalChain, {
      size: 'xl',
      inputs: { selApprovalInfo: this.selApprovalInfo() },
    });
  }
}
