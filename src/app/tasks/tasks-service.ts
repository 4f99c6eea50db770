import { inject, Service, signal } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { TaskReply, TaskType } from './approval-task';
import type { ReceivedStep } from './request-details';

export interface TasksQuestion {
  taskType: TaskType;
  /** For "ALL": codes of the approval types and statuses, and the first and the last day. */
  requestType?: string;
  requestStatus?: string;
  requestStartDate?: string;
  requestEndDate?: string;
}

interface DetailsQuestion {
  approvalId: string;
  leaveRequest?: string;
}

interface DetailsReply {
  approvalChangeRequestDetails: Record<string, unknown>[];
  approvalChainAudit: ReceivedStep[];
}

export interface Decision {
  approvalsId: string;
  approveTask: boolean;
  /** In one line, with "<br>" for each break */
  denyComment?: string;
}

/** HR asks for a client. */
type OfClient<T> = T & { clientId: string | null };
/** A supervisor asks with the employee id of their own; without one, the session tells. */
type OfSupervisor<T> = T & { employeeId?: string | null };

/** Requests that wait for an approval. `Approver` knows on which of the two paths the user asks. */
@Service()
export class TasksService {
  private readonly backOffice = inject(BackOffice);

  /** A decision is on its way, or its outcome still shows: nobody should be led away from it. */
  readonly inProgressApproval = signal(false);

  getPendingTasksData(question: OfClient<TasksQuestion>) {
    return this.backOffice.envelope<TaskReply>('clientDashboardPendingTasks', question);
  }

  getPendingEmployeeManagerTasksData(question: OfSupervisor<TasksQuestion>) {
    return this.backOffice.envelope<TaskReply>('clientDashboardEmpSupPendingTasks', question);
  }

  getApprovalDetailsData(question: OfClient<DetailsQuestion>) {
    return this.backOffice.envelope<DetailsReply>('clientGetApprovalRequestDetails', question);
  }

  getEmployeeSupervisorApprovalDetailsData(question: OfSupervisor<DetailsQuestion>) {
    return this.backOffice.envelope<DetailsReply>(
      'clientGetEmpSupApprovalRequestDetails',
      question,
    );
  }

  updateApprovalRequestData(decision: OfClient<Decision>) {
    return this.backOffice.envelope('clientUpdateApprovalRequest', decision);
  }

  updateEmployeeSupervisorApprovalRequestData(decision: OfSupervisor<Decision>) {
    return this.backOffice.envelope('clientUpdateEmpSupApprovalRequest', decision);
  }

  /** Reminds those for whom a payroll batch waits. */
  sendReminderNotifcations(reminder: OfClient<{ messageType: string; batchNumber: string }>) {
    return this.backOffice.envelope('clientUpdSendReminderRequest', reminder);
  }
}
