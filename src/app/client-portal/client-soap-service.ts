import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

/** What the back office's older form posts tell the portal's frame. */
@Service()
export class ClientSoapService {
  private readonly backOffice = inject(BackOffice);

  /** The second entry of `Messaging` holds the new alerts. */
  getNotificationList(clientId: string | null) {
    return this.backOffice.form<{ Messaging?: { Notifications?: unknown[] }[] }>(
      'getNotificationList',
      { clientId },
    );
  }

  /** People who were hired and still fill in their papers. */
  getEmployeeOnboardingList(clientId: string | null, userId?: string | null) {
    return this.backOffice.form<{ OnboardingEmployees?: { Name: string; Status: string }[] }>(
      'getEmployeeOnboardingList',
      { clientId, userId },
    );
  }

  /** The 1095-C forms of an employee. */
  get1095W2Docs<Form>(employeeId: string, clientId: string) {
    return this.backOffice.form<{ Error?: string; emp1095Response?: { data: Form[] } }>(
      'get1095W2Docs',
      { employeeId, clientId },
    );
  }

  /** One of them; `FORM_FILE` is the content of its PDF. */
  get10951094W2File(tRef: string, fRef: string, employeeId: string, clientId: string) {
    return this.backOffice.form<{ Error?: string; Table?: { FORM_FILE: string }[] }>(
      'clientEmployeeDownloadW21095Doc',
      { tRef, fRef, employeeId, clientId },
    );
  }

  getClientHandbooksList(clientId: string | null) {
    return this.backOffice.form<{ Table?: Handbook[] }>('getClientHandbooksList', { clientId });
  }

  getEmployeeHandbooksList(clientId: string | null) {
    return this.backOffice.form<{ Table?: Handbook[] }>('getEmployeeHandbooksList', { clientId });
  }

  /** What changes in employment law; titles and bodies are HTML. */
  getThinkHrGetLawAlertsList(clientId: string | null) {
    return this.backOffice.form<{ LawAlerts?: { Title: string; Body: string }[] }>(
      'getThinkHrGetLawAlertsList',
      { clientId },
    );
  }

  /** The claims of people who were hurt at work, open and closed ones. */
  getWCCompClaimsList(clientId: string | null, selector: 'A') {
    return this.backOffice.form<{ Table?: CompClaim[] }>('getWCCompClaimsList', {
      clientId,
      selector,
    });
  }

  /** What a state wants to be filled in after an accident at work; by its two letters. */
  getGetWCStateForms(state: string) {
    return this.backOffice.form<{
      Table?: { FileName: string; Description: string; Link: string }[];
    }>('getGetWCStateForms', { state });
  }

  /** What we offer to a company. */
  getProductsList(clientId: string | null) {
    return this.backOffice.form<{ Table?: Product[] }>('getProductsList', { clientId });
  }

  /** Work-related injuries and illnesses of a year. */
  getOsha300LogData(clientId: string | null, year: string | undefined) {
    return this.backOffice.form<{ Table?: InjuryClaim[] }>('clientSOAPOshaLogRpt', {
      clientId,
      year,
    });
  }

  /** A ZIP of published report files; here an error is an object, not a text. */
  getReportsDownloadZip(request: ZipRequest) {
    return this.backOffice.plain<{ d: { errors?: { description: string }[]; content?: number[] } }>(
      'clientReportsDownloadGetReportsZip',
      { dataIn: request },
    );
  }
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

interface InjuryClaim {
  claimNo: string;
  claimName: string;
  /** With or without a time; may be empty. */
  claimDate: string;
  claimDescription: string;
}

interface ZipRequest {
  clientId: string | null;
  reportRefs: string[];
  reqBenCostSheets?: boolean;
}
