import { computed, inject, signal, type Signal } from '@angular/core';
import { replyTo, withRetry, type ReplyMessage } from '../core/back-office/reply';
import type { ApprovalTask } from './approval-task';
import { Approver } from './approver';
import type { TasksQuestion } from './tasks-service';

/** Tasks that a screen has read. Whoever decides on one of them has the list read again. */
export interface TaskList {
  /** Absent until they are there */
  tasks: Signal<readonly ApprovalTask[] | undefined>;
  /** Why some may be missing */
  message?: Signal<ReplyMessage | undefined>;
  /** Ends when the new tasks are there; until then the former ones stay. */
  reload(): Promise<unknown>;
}

/** A list that doesn't change as it stands in a report. */
export function taskListOf(tasks: TaskList | readonly ApprovalTask[]): TaskList {
  return 'reload' in tasks ? tasks : { tasks: signal(tasks), reload: async () => undefined };
}

/** Else somebody has decided since. A list that can't be read doesn't say so. */
export function isListed({ tasks, message }: TaskList, { key }: ApprovalTask): boolean {
  return message?.()?.type === 'warning' || !!tasks()?.some((task) => task.key === key);
}

/**
 * The tasks of the user, for a screen or a card. It is read again when the question changes.
 *
 *     protected readonly pending = taskList(() => ({ taskType: 'PENDING' }));
 */
export function taskList(question: () => TasksQuestion | undefined) {
  const approver = inject(Approver);
  const reply = replyTo(question, (question) => approver.tasks(question));
  return {
    isLoading: reply.isLoading,
    tasks: computed(() => reply.data()?.tasks),
    /** Why some may be missing; stands beside those that did arrive. */
    message: computed(() => withRetry(reply.data()?.message, reply.reload)),
    reload: reply.reload,
  };
}

export type LoadedTasks = ReturnType<typeof taskList>;
