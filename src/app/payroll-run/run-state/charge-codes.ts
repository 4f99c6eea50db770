import { inject, Service } from '@angular/core';
import { Subscription, takeUntil, timeout } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import { bodyOf, messageOf, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import type { ClientCodes } from '../../core/lookups/client-codes';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { codeOptions } from '../../core/ui/select-box/options';
import type { SelectOption } from '../../core/ui/select-box/select-box';
import { PayrollRequests } from './payroll-requests';
import type { EquivalentHours } from './totals';

const missing =
  'The divisions, departments, locations, shifts, projects and jobs could not be loaded.';

const none: readonly SelectOption<string>[] = [];

/** Nobody waits longer to enter hours, in milliseconds. */
const patience = 30_000;

/** What the client's hours can be charged to, and the hours that its jobs count as worked. */
@Service()
export class ChargeCodes {
  private readonly authService = inject(AuthService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly requests = inject(PayrollRequests);

  readonly divisions = ofCompany(none);
  readonly departments = ofCompany(none);
  readonly locations = ofCompany(none);
  readonly shifts = ofCompany(none);
  readonly projects = ofCompany(none);
  readonly jobCodes = ofCompany(none);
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
    this.take({});
    this.message.set(undefined);
    this.codesRequest = this.requests
      .getPayrollSelectedBatchEmployeeSectionData()
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: (reply) => {
          const codes = bodyOf(reply);
          const refusal = messageOf(codes);
          if (refusal?.type === 'warning') {
            this.message.set({ ...refusal, text: `${missing}\n${refusal.text}` });
          }
          this.take(codes);
        },
        error: () =>
          this.message.set({
            type: 'warning',
            text: missing,
            retry: () => this.initDivDepJobLocShiftPrj(),
          }),
      });
  }

  private take(codes: Sparse<ClientCodes>): void {
    this.divisions.set(
      codeOptions(codes.availableCompanyDivisions, 'divisionCode', 'divisionDescription'),
    );
    this.departments.set(
      codeOptions(codes.availableCompanyDepartments, 'departmentCode', 'departmentDescription'),
    );
    this.locations.set(
      codeOptions(codes.availableCompanyLocations, 'locationCode', 'locationDescription'),
    );
    this.shifts.set(codeOptions(codes.availableCompanyShifts, 'shiftCode', 'shiftDescription'));
    this.projects.set(
      codeOptions(codes.availableCompanyProjects, 'projectCode', 'projectDescription'),
    );
    this.jobCodes.set(codeOptions(codes.availableCompanyJobCodes, 'jobCode', 'jobCodeDescription'));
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
        next: (reply) => {
          const { availableClientEquivalentHoursWorked = [], ...body } = bodyOf(reply);
          // A client that has none may be told so by a refusal.
          const refusal = messageOf(body)?.text;
          const text = `Hours that jobs count as worked: ${refusal}`;
          if (refusal) this.equivalentHoursMessage.set({ type: 'info', text });
          this.isEquivalentHoursMissing.set(false);
          this.equivalentHoursWorked.set(availableClientEquivalentHoursWorked);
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
