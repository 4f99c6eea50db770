/*
 * Reads and changes a company's W-2 considerations and the status of its year-end tasks, passing
 * each call to the back office under its own key. Reading a year gives a header with a checksum,
 * and the calls that change, delete or submit must send the year and a checksum along. The types
 * here describe what goes over the wire, and the blank constants give a complete value for each
 * where a reply has gaps or nothing is stored.
 */
import { inject, Service } from '@angular/core';
import { askedOnce } from '../core/back-office/asked-once';
import { BackOffice } from '../core/back-office/back-office';
import { AuthService } from '../core/session/auth-service';

/** Names a year's set of entries, and the version that the user saw. */
export interface SetVersion {
  year: number;
  /**
   * Taken from the header that was read; it tells the back office which version a change is based
   * on.
   */
  recordChecksum: string;
}

export interface StatusChange extends SetVersion {
  /** Nothing to report, or open again what was submitted. */
  actionType: 'NOT APPLICABLE' | 'MODIFY';
}

/**
 * Arrives as a list in the reply, next to the entries, not as a single object.
 */
export interface SetHeader {
  recordChecksum: string;
  submitAllowed: boolean;
}

export interface W2Consideration {
  /** "" for an entry that isn't stored. */
  w2Index: string;
  employeeId: string;
  employeeName: string;
  itemCode: number | null;
  description: string;
  /**
   * Can be text as well as a number, so convert it before calculating or comparing.
   */
  amountPaid: number | string;
  payableFlag: boolean;
  reportableFlag: boolean;
  updateDate: string;
  updateTime: string;
}

/**
 * A complete entry with nothing filled in. Its item code is null and not 0, so that "no item"
 * can't be mistaken for a code.
 */
export const noW2Consideration: W2Consideration = {
  w2Index: '',
  employeeId: '',
  employeeName: '',
  itemCode: null,
  description: '',
  amountPaid: '',
  payableFlag: false,
  reportableFlag: false,
  updateDate: '',
  updateTime: '',
};

/**
 * Serves as the blank value and as the source of `ConsiderationStatus`; a new field belongs here
 * to be part of the type.
 */
export const noStatus = { widgetName: '', status: '', recordChecksum: '' };
export type ConsiderationStatus = typeof noStatus;

/** What a company reports about its W-2s, and how far its year-end considerations are. */
@Service()
export class YearEndService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  getW2Considerations(year: number) {
    return this.backOffice.envelope<{
      w2ConsiderationsHeader: SetHeader[];
      w2Considerations: W2Consideration[];
    }>('getW2Considerations', { year });
  }

  /**
   * Year and checksum are compulsory, while the fields of the entry are optional to the compiler:
   * the caller has to see that the needed ones are there.
   */
  updateW2Considerations(entry: SetVersion & Partial<W2Consideration>) {
    return this.backOffice.envelope('updateW2Considerations', entry);
  }

  deleteW2Consideration(entry: SetVersion & Partial<W2Consideration>) {
    return this.backOffice.envelope('deleteW2Consideration', entry);
  }

  submitW2Consideration(set: SetVersion) {
    return this.backOffice.envelope('submitW2Considerations', set);
  }

  updW2ConsiderationSubmitStatus(change: StatusChange) {
    return this.backOffice.envelope('updateYEW2ConsiderationsSubmit', change);
  }

  /**
   * Takes the same change as the W-2 considerations but goes to another endpoint, so the two
   * statuses are changed independently.
   */
  updYEEmployerSponsoredHealthCareStatus(change: StatusChange) {
    return this.backOffice.envelope('updateYEEmployerSponsoredHealthCareSubmit', change);
  }

  /** Whoever gets a W-2. */
  getEmployeesList() {
    return this.backOffice.envelope<{
      availableEmployees: {
        employeeId: string;
        employeeFirstName: string;
        employeeLastName: string;
      }[];
    }>('clientEmployeeGetSupervisorDetails', { filterEmployeeStatus: 'W2' });
  }

  /** Kept until something changes. */
  readonly statuses = askedOnce((year: number) => this.getYEConsiderationStatus(year));

  /**
   * Private, so that callers go through `statuses` and share its kept replies. The client id is
   * read at the time of the call.
   */
  private getYEConsiderationStatus(year: number) {
    return this.backOffice.envelope<{ yeConsiderations: ConsiderationStatus[] }>(
      'clientYEConsiderationStatus',
      { clientId: this.authService.getClientID(), year },
    );
  }
}
