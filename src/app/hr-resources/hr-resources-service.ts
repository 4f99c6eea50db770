import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

/** Handbooks, alerts, claims and products of a company. */
@Service()
export class HrResourcesService {
  private readonly backOffice = inject(BackOffice);

  getClientHandbooksList(clientId: string | null) {
    return this.backOffice.form<Rows<Handbook>>('getClientHandbooksList', { clientId });
  }

  getEmployeeHandbooksList(clientId: string | null) {
    return this.backOffice.form<Rows<Handbook>>('getEmployeeHandbooksList', { clientId });
  }

  /** What changes in employment law. */
  getThinkHrGetLawAlertsList(clientId: string | null) {
    return this.backOffice.form<{ LawAlerts: LawAlert[] }>('getThinkHrGetLawAlertsList', {
      clientId,
    });
  }

  /** The claims of people who were hurt at work, open and closed ones. */
  getWCCompClaimsList(clientId: string | null, selector: 'A') {
    return this.backOffice.form<Rows<CompClaim>>('getWCCompClaimsList', {
      clientId,
      selector,
    });
  }

  /** What a state wants to be filled in after an accident at work; by its two letters. */
  getGetWCStateForms(state: string) {
    return this.backOffice.form<Rows<StateForm>>('getGetWCStateForms', { state });
  }

  /** What we offer to a company. */
  getProductsList(clientId: string | null) {
    return this.backOffice.form<Rows<Product>>('getProductsList', { clientId });
  }
}

interface Rows<Row> {
  Table: Row[];
}

/** Both are HTML. */
export const noLawAlert = { Title: 'HR Compliance', Body: '' };
type LawAlert = typeof noLawAlert;

export const noStateForm = { FileName: '', Description: '', Link: '' };
type StateForm = typeof noStateForm;

export interface Handbook {
  formName: string;
  /** 0 for a handbook that every company has; none for an addendum. */
  handbookClientId: string | number;
  state: string;
  language: string;
  handbookLink: string;
}

export const noHandbook: Handbook = {
  formName: '',
  handbookClientId: '',
  state: '',
  language: '',
  handbookLink: '',
};

export const noClaim = {
  FirstName: '',
  LastName: '',
  z_EmployeeOccupation: '',
  SystemClaimNumber: '',
  luClaimStatus: '',
  datereported: '',
  DateUpdated: '',
  luClaimType: '',
  z_luClaimSubStatus: '',
  injuryaccidentdetails: '',
};
export type CompClaim = typeof noClaim;

export const noProduct = {
  Title: '',
  /** Several texts, with ">" between them. */
  Description: '',
  /** The tab that shows it. */
  Category: 'Other',
  link: '',
  /** The address of a picture. */
  IconName: '',
};
export type Product = typeof noProduct;
