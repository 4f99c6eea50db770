import { inject, Service } from '@angular/core';
import { finalize, map, tap, type Observable } from 'rxjs';
import { MenuAccess } from '../core/access/menu-access';
import { bodyOf, isRefused, messageOf, type ReplyMessage } from '../core/back-office/reply';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService } from '../core/session/sv-session-service';
import { oneLine } from '../core/ui/text/line-breaks';
import { tasksIn, type ApprovalTask, type OpenedTask, type Tasks } from './approval-task';
import { askOn, type Path } from './paths';
import { auditSteps, detailRows, type AuditStep, type DetailRow } from './request-details';
import { TasksService, type TasksQuestion } from './tasks-service';

const hrRights = [
  'PAYRATEAPPROVALSUB',
  'POSITIONAPPROVALSUB',
  'PTOAPPROVALSUB',
  'TERMINATIONAPPROVALSUB',
  'STATUSAPPROVALSUB',
];
const supervisorRight = 'PTOSUPAPPROVALSUB';

export interface RequestDetails {
  approvalTypeData: DetailRow[];
  auditInfo: AuditStep[];
  message?: ReplyMessage;
}

/** The user as one who approves requests: for HR, for the employees whom they supervise, or both. */
@Service()
export class Approver {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly tasksService = inject(TasksService);
  private readonly svSessionService = inject(SvSessionService);

  /** Whose lists the user reads. */
  paths(): Path[] {
    if (this.isEmployee()) return ['supervisor'];
    if (!this.supervises()) return ['HR'];
    return this.isHrApprover() ? ['HR', 'supervisor'] : ['supervisor'];
  }

  /** The same for the report of planned time off, where supervisors among client users read both. */
  timeOffPaths(): Path[] {
    if (this.isEmployee()) return ['supervisor'];
    return this.supervises() ? ['HR', 'supervisor'] : ['HR'];
  }

  /** Asks on all of the user's paths; what one doesn't answer doesn't hide the tasks of the other. */
  tasks(question: TasksQuestion): Observable<Tasks> {
    const { taskType } = question;
    const paths: Path[] = taskType === 'ALL-PENDING' ? ['HR'] : this.paths();
    const isAlone = taskType === 'ALL' && paths.length === 1;
    return askOn(paths, (path) =>
      path === 'HR'
        ? this.tasksService.getPendingTasksData({ ...this.ofClient(), ...question })
        : this.tasksService.getPendingEmployeeManagerTasksData({
            // The report of a supervisor alone goes by the session.
            ...(!isAlone && this.ofSupervisor()),
            ...question,
          }),
    ).pipe(map((answers) => tasksIn(taskType, answers)));
  }

  /** What a request is about, and its way so far; the task keeps both. */
  details(task: OpenedTask, leaveRequest?: string): Observable<RequestDetails> {
    const { approvalsId: approvalId, approvalsType, approvalStatus } = task;
    const question = { approvalId, ...(leaveRequest && { leaveRequest }) };
    const reply =
      this.pathOf(task) === 'HR'
        ? this.tasksService.getApprovalDetailsData({ ...this.ofClient(), ...question })
        : this.tasksService.getEmployeeSupervisorApprovalDetailsData({
            ...this.ofSupervisor(),
            ...question,
          });
    return reply.pipe(
      map((reply) => {
        const body = bodyOf(reply);
        const [record] = body.approvalChangeRequestDetails ?? [];
        if (record && !body.errorMessage) {
          task.approvalTypeData = detailRows(record, approvalsType, approvalStatus);
          task.auditInfo = auditSteps(body.approvalChainAudit);
        }
        const { approvalTypeData, auditInfo } = task;
        return { approvalTypeData, auditInfo, message: messageOf(body) };
      }),
    );
  }

  /** Approves a request, or denies it for a reason. */
  decide(task: ApprovalTask, reason?: string) {
    const decision = {
      approvalsId: task.approvalsId,
      approveTask: reason === undefined,
      ...(reason !== undefined && { denyComment: oneLine(reason) }),
    };
    const reply =
      this.pathOf(task) === 'HR'
        ? this.tasksService.updateApprovalRequestData({
            clientId: this.authService.getEmployeeClientId(),
            ...decision,
          })
        : this.tasksService.updateEmployeeSupervisorApprovalRequestData({
            ...this.ofSupervisor(),
            ...decision,
          });
    const changesEmployee = reason === undefined && ['ST', 'PC', 'TE'].includes(task.approvalsType);
    if (!changesEmployee) return reply;
    let wasRefused = false;
    return reply.pipe(
      tap((body) => (wasRefused = isRefused(body))),
      // Without an answer it may be granted.
      finalize(() => {
        if (!wasRefused) this.svSessionService.employeesChanged.next();
      }),
    );
  }

  private pathOf({ isSupervisorTask }: Pick<ApprovalTask, 'isSupervisorTask'>): Path {
    return this.isEmployee() || isSupervisorTask === 'YES' ? 'supervisor' : 'HR';
  }

  private ofClient() {
    return { clientId: this.authService.getClientID() };
  }

  /** A client user may be an employee too. */
  private ofSupervisor() {
    return {
      employeeId: this.isEmployee()
        ? this.authService.getEmployeeID()
        : this.authService.getCswLoggedInUserEmployeeProfileObj()?.employeeId,
    };
  }

  private isEmployee(): boolean {
    return this.authService.getUserType() === 'E';
  }

  private supervises(): boolean {
    return this.isEmployee()
      ? this.menuAccess.isAllowAccessESWSecondary(supervisorRight)
      : this.menuAccess.isAllowAccessSecondary('GENERAL', supervisorRight);
  }

  private isHrApprover(): boolean {
    return hrRights.some((right) => this.menuAccess.isAllowAccessSecondary('GENERAL', right));
  }
}
