import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { HistoryNote } from '../../reporting/landing/history-note';

/** The reports about an employee, below the note on how far back they go. */
@Component({
  selector: 'app-employee-history',
  imports: [HistoryNote, RouterOutlet],
  template: `
    <app-history-note />
    <router-outlet />
  `,
})
export class EmployeeHistory {}
