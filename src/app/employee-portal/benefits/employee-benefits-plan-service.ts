import { inject, Service } from '@angular/core';
import { first, map, of, switchMap, tap, type Observable } from 'rxjs';
import type { WellnessContents } from '../../benefits/wellness-plans-card/wellness-contents';
import { askedOnce } from '../../core/back-office/asked-once';
import { BackOffice } from '../../core/back-office/back-office';
import { filled, type Sparse } from '../../core/back-office/filled';
import { accepted } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type { EmployeeIdentity } from '../../core/session/session-fields';
import type { BenefitPlan } from '../../employees/benefits/client-employee-detail-benifit-service';
import type { AccountEntry } from './spending-accounts';

/** A plan in which the employee is enrolled. Amounts are texts; what there is none of is empty. */
export interface OwnPlan extends Partial<BenefitPlan> {
  planId: string;
  planName: string;
  planYear?: string;
  payeeId?: string;
  carrierUrl?: string;
  /** Names the plan to the partner who counts what it has paid. */
  insuranceProvider?: string;
  /** Names the carrier's health programmes. */
  teleMedicineContent?: string;
  /** Medical, ancillary or supplemental, in capitals or not. */
  solvaneCategory?: string;
  employeeCoverage?: string;
  spouseCoverage?: string;
  dependentCoverage?: string;
  employeeBenefitsDependents?: Sparse<Dependent>[];
}

export const noPlan: OwnPlan = { planId: '', planName: '' };

interface Dependent {
  dependentFirstName: string;
  dependentLastName: string;
  dependentRelation: string;
}

type Whose = 'Individual' | 'Family';
type Counted = 'DeductibleSatisfied' | 'OopSatisfied' | 'Deductible' | 'OopMax';

/** How much of the deductibles has been reached, and of the most that one pays oneself. */
export type Accumulators = Sparse<
  Record<`${Whose}${Counted}` | `${Whose}${Counted}OutOfNetwork`, number | string>
>;

interface AccountReply {
  /** Why the back office didn't ask the partner. */
  errorMessage: string;
  /** "0" when all went well. */
  ErrorCode: string;
  ErrorMesssage: string;
  Content: AccountEntry[];
}

export const noLink = { label: '', link: '' };

interface AccountLinks {
  planYear: string;
  fsaHsaLinks: (typeof noLink)[];
}

const nobody: EmployeeIdentity = { birthDate: '', firstName: '', middleName: '', lastName: '' };

/** What the benefit pages ask about the employee who is signed in. */
@Service()
export class EmployeeBenefitsPlanService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  /** The dashboard keeps them. */
  readonly ownPlans = askedOnce(() => this.getEmployeeBenefitsPlanList());

  getEmployeeBenefitsPlanList() {
    return this.backOffice.envelope<{ employeeBenefitsSummary: OwnPlan[] }>(
      'benefitsGetEmpPlans',
      this.employee(),
    );
  }

  getWellnessPlanData(tRef: string) {
    return this.backOffice.plain<WellnessContents>('benefitsGetESWWellnessPlans', {
      ...this.employee(),
      correlationId: crypto.randomUUID(),
      tRef,
    });
  }

  onClickHodgesMaceData({ coverageStartDate, insuranceProvider: tref }: OwnPlan) {
    return this.identity().pipe(
      switchMap(({ birthDate, firstName, lastName }) =>
        this.backOffice.plain<Accumulators>('hodgesMaceData', {
          clientId: this.authService.getEmployeeClientId(),
          ...this.employee(),
          benefitStartDate: isoDate(coverageStartDate),
          corrrelationId: crypto.randomUUID(),
          dob: isoDate(birthDate),
          firstName,
          lastName,
          tref,
        }),
      ),
    );
  }

  /** The accounts with the partner, who tells of failures in a way of its own. */
  getWageWorksEnrollmentData() {
    return this.backOffice.plain<AccountReply>('wageWorksData', this.employee()).pipe(
      map((reply) => {
        const { ErrorCode, ErrorMesssage, Content, errorMessage } = reply ?? {};
        if (ErrorCode ? ErrorCode === '0' : Content) return { accounts: Content ?? [] };
        if (errorMessage || ErrorMesssage) return { errorMessage: errorMessage || ErrorMesssage };
        throw new Error('The partner gave no accounts.');
      }),
    );
  }

  getFsaHsaLinks() {
    return this.backOffice.envelope<{ fsaHsaLinks: AccountLinks[] }>('benefitsFsaHsaLinks');
  }

  /** Asked for once. */
  private identity(): Observable<EmployeeIdentity> {
    const known = this.authService.getEmp_FN_LN_DOB();
    if (known) return of(JSON.parse(known) as EmployeeIdentity);
    return this.backOffice
      .envelope<{ employeePersonalDetails: EmployeeIdentity[] }>(
        'profileGetEEPersonalDetails',
        this.employee(),
      )
      .pipe(
        map((reply) => accepted(reply).employeePersonalDetails?.[0]),
        first((person) => !!person),
        map((person) => {
          const { birthDate, firstName, middleName, lastName } = filled(person, nobody);
          return { birthDate, firstName, middleName, lastName };
        }),
        tap((identity) => this.authService.setEmp_FN_LN_DOB(identity)),
      );
  }

  private employee() {
    return { employeeId: this.authService.getEmployeeID() };
  }
}

/** "2026-03-07" of "03/07/2026". */
function isoDate(date = ''): string {
  return date.replace(/^(\d+)\/(\d+)\/(\d+)$/, '$3-$1-$2');
}
