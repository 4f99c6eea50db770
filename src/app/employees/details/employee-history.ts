import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { HistoryNote } from '../../reporting/landing/history-note';
import { reportRenewals } from '../../reporting/report-screen/report-entry';
import { ClientEmployeeService } from '../client-employee-service';

/** The reports about an employee, with the note on how far back they go. */
@Component({
  selector: 'app-employee-history',
  imports: [HistoryNote, RouterOutlet],
  providers: [
    { provide: reportRenewals, useFactory: () => inject(ClientEmployeeService).actionEnded },
  ],
  template: `
    <app-history-note />
    <router-outlet />
  `,
  styles: `
    /* The report itself comes first on a phone. */
    @media (max-width: 767.98px) {
      :host {
        display: flex;
        flex-direction: column;
      }
      app-history-note {
        order: 1;
        margin-top: 1rem;
      }
    }
  `,
})
export class EmployeeHistory {}
