/*
 * Asks the back office which years an employee has pay for, and what one of them came to. A page
 * first gets the years, lets one be chosen and then asks for its summary. Nothing is kept here
 * between the calls.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';

/** What an employee was paid in a year, summed up under descriptions. Amounts come as texts. */
interface AnnualPay {
  /**
   * The four lists name their fields differently; AnnualPaySummary brings them to one form with
   * lineOf.
   */
  employeeAnnualPaySummary: Record<
    'employeeSummaryDescription' | 'employeeSummaryAmount',
    string
  >[];
  employeeDeductionsSummary: Record<
    'employeeDeductionsDescription' | 'employeeDeductionsAmount',
    string
  >[];
  employeeEarningsSummary: Record<
    'employeeEarningsDescription' | 'employeeEarningsAmount',
    string
  >[];
  employeeTaxSummary: Record<'employeeTaxDescription' | 'employeeTaxAmount', string>[];
}

@Service()
export class AnnualPayService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  /**
   * One reply serves two pages: AnnualPaySummary takes the first list, RetirementPlan the second.
   */
  getAnnualPayYears() {
    return this.backOffice.envelope<{
      availableEmployeeYears: { employeeYear: string }[];
      available401kEmployeeYears: { employee401kYear: string }[];
    }>('compensationPaySummaryYears', { ...this.employee(), employeeYears: true });
  }

  getAnnualPaySummary(employeeYear: string) {
    return this.backOffice.envelope<AnnualPay>('compensationPaySummaryDetails', {
      ...this.employee(),
      employeeYear,
    });
  }

  /**
   * Both identifiers go with each request and are read when it is made.
   */
  private employee() {
    return {
      clientId: this.authService.getClientID(),
      employeeId: this.authService.getEmployeeID(),
    };
  }
}
