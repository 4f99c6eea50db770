/*
 * Asks the back office for the 401(k) savings of a year and for the balance at the record-keeper,
 * both for the employee of the current session. The two "latest" members go through the same
 * methods as the 401(k) page, but the summary is fixed to the current calendar year.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { askedOnce } from '../../core/back-office/asked-once';
import { BackOffice } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import { withoutInformation } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type { SavingsSummary } from '../../employees/retirement/savings';

/** What the employee has chosen to save; empty where nothing was chosen. */
type Deferrals = Record<
  'electivePercent' | 'electiveAmount' | 'rothPercent' | 'rothAmount',
  string
>;

/** Of the outside record-keeper: amounts, and a return in percent. */
export type AccountBalance = Sparse<
  Record<
    'accountBalance' | 'deferral' | 'loan' | 'match' | 'rollOver' | 'rateReturn' | 'vestedBalance',
    number | string
  >
>;

/** The 401(k) of the employee who is signed in. */
@Service()
export class RetirementService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  /** The dashboard keeps them. */
  readonly latestSummary = askedOnce(() =>
    this.getEmployeeBenefits401kSummaryData(new Date().getFullYear()).pipe(map(withoutInformation)),
  );
  readonly latestBalance = askedOnce(() => this.getEmployeeBenefitsSlavic401kData());

  /**
   * The year is a number when latestSummary asks.
   */
  getEmployeeBenefits401kSummaryData(year: string | number) {
    return this.backOffice.envelope<{
      employee401kSummary: (SavingsSummary & { requestedYear: string })[];
      employee401kDetail: Deferrals[];
    }>('benefits401KSummary', { year, ...this.employee() });
  }

  /**
   * A reply without a body becomes an empty record and not undefined. RetirementPlan needs the
   * difference: undefined means that nothing has arrived, while an empty record is read as zeros
   * and may hide the balance.
   */
  getEmployeeBenefitsSlavic401kData() {
    return this.backOffice
      .plain<{
        responseBody: AccountBalance & { errorMessage: string[] };
      }>('benefitsSlavic401kBalance', this.employee())
      .pipe(map((reply) => reply?.responseBody ?? {}));
  }

  /**
   * Read anew for each request, so nobody's identity is kept in the service.
   */
  private employee() {
    return {
      clientId: this.authService.getClientID(),
      employeeId: this.authService.getEmployeeID(),
    };
  }
}
