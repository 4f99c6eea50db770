import { computed, inject, Service } from '@angular/core';
import { map, timeout } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import { reader } from '../../core/back-office/reader';
import { bodyOf, lackOf, messageOf, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import type { ClientCodes } from '../../core/lookups/client-codes';
import { ofCompany } from '../../core/session/memory';
import { codeOptions } from '../../core/ui/select-box/options';
import { PayrollRequests } from './payroll-requests';

/** Nobody waits longer to enter hours, in milliseconds. */
const patience = 30_000;

/** What the client's hours can be charged to, and the hours that its jobs count as worked. */
@Service()
export class ChargeCodes {
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly requests = inject(PayrollRequests);

  private readonly known = ofCompany<Sparse<ClientCodes>>({});
  private readonly codes = reader(
    () => this.requests.getPayrollSelectedBatchEmployeeSectionData(),
    (codes) => this.known.set(codes),
  );
  readonly divisions = computed(() =>
    codeOptions(this.known().availableCompanyDivisions, 'divisionCode', 'divisionDescription'),
  );
  readonly departments = computed(() =>
    codeOptions(
      this.known().availableCompanyDepartments,
      'departmentCode',
      'departmentDescription',
    ),
  );
  readonly locations = computed(() =>
    codeOptions(this.known().availableCompanyLocations, 'locationCode', 'locationDescription'),
  );
  readonly shifts = computed(() =>
    codeOptions(this.known().availableCompanyShifts, 'shiftCode', 'shiftDescription'),
  );
  readonly projects = computed(() =>
    codeOptions(this.known().availableCompanyProjects, 'projectCode', 'projectDescription'),
  );
  readonly jobCodes = computed(() =>
    codeOptions(this.known().availableCompanyJobCodes, 'jobCode', 'jobCodeDescription'),
  );
  /** Why there are none to choose from; absent when the client has none. */
  readonly message = computed(() =>
    lackOf('divisions, departments, locations, shifts, projects and jobs', this.codes.message()),
  );
  readonly initDivDepJobLocShiftPrj = this.codes.read;

  private readonly hours = reader(() =>
    this.clientAvailableCodesService.getEquivalentHoursWorked().pipe(
      timeout(patience),
      map((reply) => {
        const { availableClientEquivalentHoursWorked: worked = [], ...body } = bodyOf(reply);
        // A client that has none may be told so by a refusal.
        return { worked, told: messageOf(body)?.text };
      }),
    ),
  );
  readonly equivalentHoursWorked = computed(() => this.hours.data()?.worked ?? []);
  /** Until they are known, what is entered would be counted wrongly. */
  readonly isEquivalentHoursMissing = computed(
    () => this.hours.isLoading() || !!this.hours.message(),
  );
  readonly equivalentHoursMessage = computed((): ReplyMessage | undefined => {
    const told = this.hours.data()?.told;
    if (told) return { type: 'info', text: `Hours that jobs count as worked: ${told}` };
    const text =
      'The hours that some jobs count as worked could not be loaded. Without them, nothing can be entered or saved.';
    const failure = this.hours.message();
    return failure && { ...failure, text };
  });
  readonly initEquivalentHoursWorkedData = this.hours.read;

  /** For who comes to a timesheet by another road than the list of batches, which reads them anew. */
  readMissing(): void {
    for (const { isLoading, data, message, read } of [this.codes, this.hours]) {
      if (!isLoading() && !data() && !message()) read();
    }
  }
}
