import { inject, Service } from '@angular/core';
import { Subscription, takeUntil, timeout } from 'rxjs';
import { messageOf, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { PayrollRequests } from './payroll-requests';
import type { AllocationCode, JobCode, ProjectCode } from './timesheet';
import type { EquivalentHours } from './totals';

const missing =
  'The divisions, departments, locations, shifts, projects and jobs could not be loaded.';

/** Nobody waits longer to enter hours, in milliseconds. */
const patience = 30_000;

/** What the client's hours can be charged to, and the hours that its jobs count as worked. */
@Service()
export class ChargeCodes {
  private readonly authService = inject(AuthService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly requests = inject(PayrollRequests);

  readonly divisions = ofCompany<AllocationCode[]>([]);
  readonly departments = ofCompany<AllocationCode[]>([]);
  readonly locations = ofCompany<AllocationCode[]>([]);
  readonly shifts = ofCompany<AllocationCode[]>([]);
  readonly projects = ofCompany<ProjectCode[]>([]);
  readonly jobCodes = ofCompany<JobCode[]>([]);
  readonly equivalentHoursWorked = ofCompany<EquivalentHours[]>([]);
  /** Why there are none to choose from; absent when the client has none. */
  readonly message = ofCompany<ReplyMessage | undefined>(undefined);
  /** Until they are known, what is entered would be counted wrongly. */
  readonly isEquivalentHoursMissing = ofCompany(false);
  readonly equivalentHoursMessage = ofCompany<ReplyMessage | undefined>(undefined);
  private codesRequest?: Subscription;
  private equivalentHoursRequest?: Subscription;

  initDivDepJobLocShiftPrj(): void {
    this.codesRequest?.unsubscribe();
    for (const codes of [this.divisions, this.departments, this.locations, this.shifts]) {
      codes.set([]);
    }
    this.projects.set([]);
    this.jobCodes.set([]);
    this.message.set(undefined);
    this.codesRequest = this.requests
      .getPayrollSelectedBatchEmployeeSectionData()
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ JSONOUT: { responseBody: codes } }) => {
          const refusal = messageOf(codes);
          if (refusal?.type === 'warning') {
            this.message.set({ ...refusal, text: `${missing}\n${refusal.text}` });
          }
          this.divisions.set(allocationCodes('division', codes.availableCompanyDivisions));
          this.departments.set(allocationCodes('department', codes.availableCompanyDepartments));
          this.locations.set(allocationCodes('location', codes.availableCompanyLocations));
          this.shifts.set(allocationCodes('shift', codes.availableCompanyShifts));
          this.projects.set(codes.availableCompanyProjects ?? []);
          this.jobCodes.set(
            (codes.availableCompanyJobCodes ?? []).map((job) => ({
              Code: job.jobCode,
              Title: job.jobCodeDescription || job.jobCode,
            })),
          );
        },
        error: () =>
          this.message.set({
            type: 'warning',
            text: missing,
            retry: () => this.initDivDepJobLocShiftPrj(),
          }),
      });
  }

  initEquivalentHoursWorkedData(): void {
    this.equivalentHoursRequest?.unsubscribe();
    this.equivalentHoursWorked.set([]);
    this.equivalentHoursMessage.set(undefined);
    this.isEquivalentHoursMissing.set(true);
    this.equivalentHoursRequest = this.clientAvailableCodesService
      .getEquivalentHoursWorked()
      .pipe(timeout(patience), takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ JSONOUT: { responseBody } }) => {
          // A client that has none may be told so by a refusal.
          const refusal = messageOf(responseBody)?.text;
          const text = `Hours that jobs count as worked: ${refusal}`;
          if (refusal) this.equivalentHoursMessage.set({ type: 'info', text });
          this.isEquivalentHoursMissing.set(false);
          this.equivalentHoursWorked.set(responseBody.availableClientEquivalentHoursWorked ?? []);
        },
        error: () =>
          this.equivalentHoursMessage.set({
            type: 'warning',
            text: 'The hours that some jobs count as worked could not be loaded. Without them, nothing can be entered or saved.',
            retry: () => this.initEquivalentHoursWorkedData(),
          }),
      });
  }
}

/** `{ divisionCode, divisionDescription }` and the like */
function allocationCodes<Name extends string>(
  name: Name,
  rows?: Record<`${Name}Code` | `${Name}Description`, string>[] | null,
): AllocationCode[] {
  return (rows ?? []).map((row) => {
    const ID = row[`${name}Code` as const];
    return { ID, Text: row[`${name}Description` as const] || ID };
  });
}
