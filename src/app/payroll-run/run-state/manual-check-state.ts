import { computed, inject, Service } from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { Subscription, takeUntil } from 'rxjs';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { ClientEmployeePayrateService } from '../../employees/client-employee-payrate-service';
import { kept } from './kept';
import {
  manualCheckEmployee,
  manualCheckSummary,
  type DeductionRow,
  type GrossPayRow,
  type ManualCheckEmployee,
  type ManualCheckReport,
  type PayCodeRow,
  type TaxCodeRow,
  type Voucher,
} from './manual-check';

interface EmployeeStatus {
  statusCode: string;
  statusDescription: string;
}

/** What the steps of a manual check share: a single pay check outside the batches. */
@Service()
export class ManualCheckState {
  private readonly authService = inject(AuthService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly employeeService = inject(ClientEmployeePayrateService);

  readonly manualCheckEmployeeStatusDD = ofCompany<EmployeeStatus[]>([]);
  readonly selectedManualCheckEmployeeStatusOption = ofCompany<EmployeeStatus | null>(null);
  /** Those of the selected status */
  readonly employees = ofCompany<ManualCheckEmployee[]>([]);
  private employeesRequest?: Subscription;

  readonly selectedManualCheckDate = ofCompany<NgbDateStruct | null>(null);
  readonly selectedPeriodStartDate = ofCompany<NgbDateStruct | null>(null);
  readonly selectedPeriodEndDate = ofCompany<NgbDateStruct | null>(null);

  // The last calculation
  readonly voucherInformation = ofCompany<Voucher>(noVoucher);
  readonly manualCheckReviewSubmitData = ofCompany<ManualCheckReport | null>(null);
  readonly manualPayrollSummaryGrossPayRows = kept<GrossPayRow[]>('grossPayManualCheck', []);
  readonly manualPayrollSummaryPayCodeRows = kept<PayCodeRow[]>('summaryPayCodeManualCheck', []);
  readonly manualPayrollSummaryTaxCodeRows = kept<TaxCodeRow[]>('summaryTaxCodeManualCheck', []);
  readonly deductionDataRows = kept<DeductionRow[]>('summaryDeductionsManualCheck', []);
  readonly netPay = computed(() =>
    Number(this.manualPayrollSummaryGrossPayRows()[0]?.netPay ?? 0).toFixed(2),
  );

  readonly manualCheckSuccessMessage = ofCompany('');

  getManulCheckEmployeeStatusDropDownOptions(): void {
    this.clientAvailableCodesService
      .getClientEmployeeStatus()
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ JSONOUT: { responseBody } }) => {
          const statuses = responseBody.availableStatusCodes ?? [];
          if (responseBody.errorMessage || !statuses.length) return;
          this.manualCheckEmployeeStatusDD.set(statuses);
          this.selectedManualCheckEmployeeStatusOption.set(statuses[0]);
          this.getManualCheckEmployees();
        },
        error: console.error,
      });
  }

  getManualCheckEmployees(): void {
    this.employeesRequest?.unsubscribe();
    this.employees.set([]);
    const status = this.selectedManualCheckEmployeeStatusOption();
    this.employeesRequest = this.employeeService
      .getEmployeeListDetails(status?.statusCode)
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ JSONOUT: { responseBody } }) => {
          if (responseBody.errorMessage) return;
          this.employees.set((responseBody.availableEmployees ?? []).map(manualCheckEmployee));
        },
        error: console.error,
      });
  }

  /** Takes in a calculated check, for the summary and the submission. */
  getManualAndReviewSubmit(report: ManualCheckReport): void {
    const summary = manualCheckSummary(report);
    this.manualCheckReviewSubmitData.set(report);
    this.manualPayrollSummaryGrossPayRows.set(summary.grossPay);
    this.manualPayrollSummaryPayCodeRows.set(summary.payCodes);
    this.manualPayrollSummaryTaxCodeRows.set(summary.taxCodes);
    this.deductionDataRows.set(summary.deductions);
  }
}

const noVoucher: Voucher = { voucherNumber: '', payCheckReference: '', voucherType: '' };
