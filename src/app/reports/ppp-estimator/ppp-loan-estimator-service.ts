/*
 * Builds the requests of the forgiveness estimator and gives their replies a type. A method turns
 * its arguments into one call and hands back what BackOffice returns; it keeps no state and
 * handles no failure, which is left to the caller. The companies go out under two different key
 * names, depending on the call, and the two functions at the end keep these apart.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { FormType, Mode } from './loan';
import type { SavedEstimate } from './saved-estimate';

/** Which companies a request is about. */
export interface Companies {
  /** The federal number that the user chose among several, else the id of the first company. */
  id: string;
  clientIds: string[];
}

interface Fein {
  fein: string;
  clientIds: string[];
}

export const noFein: Fein = { fein: '', clientIds: [] };

/** Dates are "MM/DD/YYYY". */
export interface CoveredPeriod {
  alternateCoveredPeriod: boolean;
  loanStartDate: string;
  loanEndDate: string;
  loanDesiredEndDate: string;
}

/** Amounts and counts may be texts. */
export interface EstimatorData {
  eligibleCosts: EligibleCosts[];
  wageReduction: Record<'incurredWageReduction' | 'projectedWageReduction', number | string>[];
  fteCount: Record<
    'fteUnder100' | 'fteOver100' | 'fteTotal' | 'period1FTE' | 'period2FTE',
    number | string
  >[];
}

export type CostGroup =
  | 'EEEarningCostsUnder100'
  | 'EEEarningCostsOver100'
  | 'StateAndLocal'
  | 'MedicalCosts'
  | 'FourKCosts';
/**
 * Three prefixes and five groups make fifteen keys, such as "incurredMedicalCosts", beside the
 * companies that the costs belong to.
 */
export type EligibleCosts = Record<
  `${'total' | 'incurred' | 'projected'}${CostGroup}`,
  number | string
> & { clientIds: string[] };

interface AlternateEligibility {
  alternateEligibleData: {
    alternateEligible: boolean;
    alternateStartDate: string;
    alternateEndDate: string;
  }[];
}

/**
 * Gives both the names of a borrower's fields and their empty values: the print dialog takes its
 * keys to pick fields from a record, so a field added here is also read and stored there. Without
 * the cast, null would be the only value that payPeriods could have.
 */
export const noBorrower = {
  legalName: '',
  dbaName: '',
  addressLine1: '',
  addressLine2: '',
  city: '',
  state: '',
  zipCode: '',
  businessTin: '',
  naicsCode: '',
  payPeriods: null as unknown,
};

export type Borrower = typeof noBorrower;

/**
 * Spells out the envelope "d" with its errors, because this reply is asked for with plain; the
 * types given to dataIn describe the content alone.
 */
interface BorrowerDetails {
  d: {
    errors: string[];
    content: {
      telvaroBorrowerInfo: Borrower[];
      userSavedBorrowerInfo: Borrower[];
    };
  };
}

/** The calls of the forgiveness estimator. Those that differ by application form have two addresses. */
@Service()
export class PppLoanEstimatorService {
  private readonly backOffice = inject(BackOffice);

  getClientFeinsData(clientIds: string[]) {
    return this.backOffice.dataIn<{ clientFeinList: Fein[] }>('clientCovidGetClientFeins', {
      clientIds,
    });
  }

  /**
   * Any form type but "NEW", the empty one included, goes to the older address, so the form should
   * be known before this is called.
   */
  getPPPLoanEstimatorData(companies: Companies, period: CoveredPeriod, formType: FormType) {
    return this.backOffice.dataIn<EstimatorData>(
      formType === 'NEW' ? 'clientCovidLoanEstimatorDataV2' : 'clientCovidLoanEstimatorData',
      { ...feinOrClientId(companies), ...period },
    );
  }

  getPPPWorkSheetData(companies: Companies, period: CoveredPeriod, formType: FormType) {
    return this.backOffice.dataIn<{ worksheetData: object[] }>(
      formType === 'NEW' ? 'clientCovidWorksheetV2' : 'clientCovidWorksheet',
      { ...feinOrClientId(companies), ...period },
    );
  }

  getPPPLoanAlternateEligibility(companies: Companies, loanStartDate: string) {
    return this.backOffice.dataIn<AlternateEligibility>('clientCovidGetAlternateEligibility', {
      ...feinOrClientId(companies),
      loanStartDate,
    });
  }

  getLoanEstimatorUserFormData(companies: Companies, userName: string) {
    return this.backOffice.dataIn<SavedEstimate>('clientCovidGetLoanEstimatorUserFormData', {
      userName,
      ...clientIdOrFein(companies),
    });
  }

  /**
   * The mode picks the address, so an estimate and an application are stored by separate calls.
   * Only the company ids go along; the federal number isn't added here.
   */
  saveLoanEstimatorUserFormData(mode: Mode, formData: object, clientIds: string[]) {
    return this.backOffice.dataIn<string>(
      mode === 'APPLICATION'
        ? 'clientCovidSaveLoanApplicationData'
        : 'clientCovidSaveLoanEstimatorData',
      { formData, clientIds },
    );
  }

  getBorrowerDetails(companies: Companies, userName: string) {
    // With plain, the dataIn key has to be written out here.
    return this.backOffice.plain<BorrowerDetails>('clientCovidGetBorrowerDetails', {
      dataIn: { userName, ...clientIdOrFein(companies) },
    });
  }

  /**
   * Adds no clientIdOrFein of its own; the print dialog puts it into borrowerInfo.
   */
  saveBorrowerDetails(borrowerInfo: object, clientIds: string[]) {
    return this.backOffice.dataIn('clientCovidSaveBorrowerDetails', { borrowerInfo, clientIds });
  }

  /** Answered by the filled-in application, a PDF. */
  printApplication(companies: Companies, application: object, formType: FormType) {
    // The company keys are spread last, so they win over fields of the same name in the
    // application.
    return this.backOffice.plainFile(
      formType === 'NEW' ? 'clientCovidPrintApplicationFormV2' : 'clientCovidPrintApplicationForm',
      { dataIn: { ...application, ...clientIdOrFein(companies) } },
    );
  }
}

/**
 * Differs from clientIdOrFein in the name of one key only. Each call keeps the name it is written
 * with, so merging the two would change requests.
 */
function feinOrClientId({ id, clientIds }: Companies) {
  return { feinOrClientId: id, clientIds };
}

function clientIdOrFein({ id, clientIds }: Companies) {
  return { clientIdOrFein: id, clientIds };
}
