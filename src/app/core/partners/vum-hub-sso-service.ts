import { inject, Service } from '@angular/core';
import { ClientSite } from './client-site';

const actions = [
  'CSWCERT', // certification tracking of a client
  'CSWLRR', // leave requests of a client
  'CSWTC', // time capture of a client
  'ESWTC', // time capture of an employee
  'ESWLS', // leave summary
  'ESWPTO', // leave request
  'BENEFITS', // benefits administration
  'ESWCERT', // certification tracking of an employee
];

/** Opens the features that live on the sign-on hub. */
@Service()
export class VumHubSSOService {
  private readonly clientSite = inject(ClientSite);

  onClickPerformSSO(action: string): void {
    if (!actions.includes(action)) return;
    this.clientSite.open('com.telvaro.sso.controllers.VUMHubServlet', `action=${action}`);
  }
}
