import { Service } from '@angular/core';
import { Subject } from 'rxjs';
import { ofCompany } from './memory';

/** What areas that don't know each other share while a user works for a company. */
@Service()
export class SvSessionService {
  /** Source of the client's logo in the header; empty without one. */
  readonly navbarClientLogo = ofCompany('');

  /** Documents of employees, which `documents` keeps while the user stays with the employees. */
  readonly zivDocumentsList = ofCompany<unknown[]>([]);

  /** `redirectTo` of the sign-in page's address. */
  customRedirectTo = '';

  /** An approval changed employees: what is kept about them is out of date. */
  readonly employeesChanged = new Subject<void>();

  isMobileOrTablet(): boolean {
    const { userAgent, maxTouchPoints } = navigator;
    return (
      /iPhone|iPod|iPad|Android|Windows Phone|Tablet/.test(userAgent) ||
      // An iPad says that it is a Mac, but no Mac can be touched.
      (userAgent.includes('Macintosh') && maxTouchPoints > 1)
    );
  }
}
