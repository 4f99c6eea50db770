import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { Sparse } from '../core/back-office/filled';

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
    return this.backOffice.form<{ LawAlerts?: Sparse<LawAlert>[] | null }>(
      'getThinkHrGetLawAlertsList',
      { clientId },
    );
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
    return this.backOffice.form<Rows<{ FileName: string; Description: string; Link: string }>>(
      'getGetWCStateForms',
      { state },
    );
  }

  /** What we offer to a company. */
  getProductsList(clientId: string | null) {
    return this.backOffice.form<Rows<Product>>('getProductsList', { clientId });
  }
}

interface Rows<Row> {
  Table?: Sparse<Row>[] | null;
}

/** Both are HTML. */
interface LawAlert {
  Title: string;
  Body: string;
}

export interface Handbook {
  formName: string;
  /** 0 for a handbook that every company has; none for an addendum. */
  handbookClientId: string | number | null;
  state?: string;
  language: string;
  handbookLink: string;
}

export interface CompClaim {
  FirstName: string;
  LastName: string;
  z_EmployeeOccupation: string;
  SystemClaimNumber: string;
  luClaimStatus: string;
  datereported: string;
  DateUpdated: string;
  luClaimType: string;
  z_luClaimSubStatus: string;
  injuryaccidentdetails: string;
}

export interface Product {
  ProductID: string;
  Title: string;
  /** Several texts, with ">" between them. */
  Description: string;
  Category: string;
  /** "" for none. */
  link: string;
  /** The address of a picture. */
  IconName: string;
}
