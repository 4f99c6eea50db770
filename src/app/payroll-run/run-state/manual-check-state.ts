import { inject, type WritableSignal } from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { Subscription, takeUntil } from 'rxjs';
import { DateFormatter } from '../../core/dates/date-formatter';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { AuthService } from '../../core/session/auth-service';
import { ClientEmployeePayrateService } from '../../employees/client-employee-payrate-service';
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
import { ofCompany, sessionCopy, type SessionCopy } from '../../core/session/memory';
import { PayrollRequests } from './payroll-requests';

interface EmployeeStatus {
  statusCode: string;
  statusDescription: string;
}

/** What the steps of a manual check share: a single pay check outside the batches. */
export abstract class ManualCheckState extends PayrollRequests {
  protected readonly authService = inject(AuthService);
  protected readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly employeeService = inject(ClientEmployeePayrateService);
  private readonly dateFormatter = inject(DateFormatter);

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
  readonly netPay = ofCompany<string | null>(null);
  readonly manualPayrollSummaryGrossPayRows = ofCompany<GrossPayRow[] | null>(null);
  readonly manualPayrollSummaryPayCodeRows = ofCompany<PayCodeRow[] | null>(null);
  readonly manualPayrollSummaryTaxCodeRows = ofCompany<TaxCodeRow[] | null>(null);
  readonly deductionDataRows = ofCompany<DeductionRow[] | null>(null);
  private readonly grossPayCopy = sessionCopy<GrossPayRow[]>('grossPayManualCheck');
  private readonly payCodeCopy = sessionCopy<PayCodeRow[]>('summaryPayCodeManualCheck');
  private readonly taxCodeCopy = sessionCopy<TaxCodeRow[]>('summaryTaxCodeManualCheck');
  private readonly deductionsCopy = sessionCopy<DeductionRow[]>('summaryDeductionsManualCheck');

  readonly manualCheckSuccessMessage = ofCompany('');

  getManulCheckEmployeeStatusDropDownOptions(): void {
    this.clientAvailableCodesService
      .getClientEmployeeStatus(this.authService.getToken())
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
      .getEmployeeListDetails(this.authService.getToken(), status?.statusCode)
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
    this.netPay.set(Number(report.netPay).toFixed(2));
    this.manualPayrollSummaryGrossPayRows.set(summary.grossPay);
    this.manualPayrollSummaryPayCodeRows.set(summary.payCodes);
    this.manualPayrollSummaryTaxCodeRows.set(summary.taxCodes);
    this.deductionDataRows.set(summary.deductions);
    this.getManualPayrollSummaryGrossPayData();
    this.getManualPayrollSummaryPayCodeData();
    this.getManualPayrollSummaryTaxCodeData();
    this.getQuickSummaryDeductionsData();
  }

  getManualPayrollSummaryGrossPayData(): GrossPayRow[] {
    return table(this.manualPayrollSummaryGrossPayRows, this.grossPayCopy);
  }

  getManualPayrollSummaryPayCodeData(): PayCodeRow[] {
    return table(this.manualPayrollSummaryPayCodeRows, this.payCodeCopy);
  }

  getManualPayrollSummaryTaxCodeData(): TaxCodeRow[] {
    return table(this.manualPayrollSummaryTaxCodeRows, this.taxCodeCopy);
  }

  getQuickSummaryDeductionsData(): DeductionRow[] {
    return table(this.deductionDataRows, this.deductionsCopy);
  }

  /** "MM/DD/YYYY", or an empty text without a date */
  getMMDDYYYY(date: NgbDateStruct | null): string {
    return this.dateFormatter.format(date);
  }

  convertDateToNgDateStruct(date: Date): NgbDateStruct {
    return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() };
  }
}

const noVoucher: Voucher = { voucherNumber: '', payCheckReference: '', voucherType: '' };

/** The rows in memory, which are copied for a reload; after one, the copy. */
function table<Row>(rows: WritableSignal<Row[] | null>, copy: SessionCopy<Row[]>): Row[] {
  const held = rows();
  if (!held) return copy.read() ?? [];
  copy.write(held);
  return held;
}
