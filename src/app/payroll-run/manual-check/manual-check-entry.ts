import { Component, computed, inject } from '@angular/core';
import { DateField } from '../../core/ui/date-field/date-field';
import { Dialog } from '../../core/ui/dialog/dialog';
import { HoursEarnings } from '../hours-earnings/hours-earnings';
import { ManualCheckState } from '../run-state/manual-check-state';
import { EmployeePicker } from './employee-picker';
import { ManualCheckSheet } from './manual-check-sheet';

/** Step 1 of a manual check: whom it pays, when, and for which days and hours. */
@Component({
  selector: 'app-manual-check-entry',
  imports: [DateField, EmployeePicker, HoursEarnings],
  template: `
    <div class="fields">
      @for (date of dates; track date.field) {
        <app-date-field
          required
          [label]="date.label"
          [value]="manualCheck[date.field]()"
          [errors]="date.field === 'selectedPeriodEndDate' ? periodErrors() : []"
          [touched]="periodErrors().length > 0"
          (valueChange)="sheet.setDate(date.field, $event)"
        />
      }
      @if (sheet.rows().length) {
        <button type="button" class="btn btn-outline-primary" (click)="chooseAnother()">
          Change Employee
        </button>
      }
    </div>
    @if (sheet.rows().length) {
      <app-payroll-hours-earnings />
    } @else {
      <app-manual-check-employee-picker />
    }
  `,
  styles: `
    .fields {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 17rem), 1fr));
      gap: 1rem;
      margin-bottom: 1rem;
    }

    .btn {
      justify-self: start;
      align-self: start;
    }

    /* In line with the fields, below their labels */
    @media (min-width: 576px) {
      .btn {
        margin-top: calc(1.5em + 0.25rem);
      }
    }
  `,
})
export class ManualCheckEntry {
  private readonly dialog = inject(Dialog);
  protected readonly sheet = inject(ManualCheckSheet);
  protected readonly manualCheck = inject(ManualCheckState);

  protected readonly dates = [
    { field: 'selectedManualCheckDate', label: 'Check Date' },
    { field: 'selectedPeriodStartDate', label: 'Period Start Date' },
    { field: 'selectedPeriodEndDate', label: 'Period End Date' },
  ] as const;
  protected readonly periodErrors = computed(() => {
    const { selectedPeriodStartDate, selectedPeriodEndDate } = this.manualCheck;
    const isPeriod = selectedPeriodStartDate() && selectedPeriodEndDate();
    return isPeriod && this.sheet.invalidDates()
      ? [{ kind: 'period', message: 'Period end date cannot be prior to Period start date' }]
      : [];
  });

  protected async chooseAnother(): Promise<void> {
    const [{ employeeName }] = this.sheet.rows();
    const message = `Do you want to choose another employee? What was entered for ${employeeName} will be lost.`;
    if (this.sheet.hasEntries() && (await this.dialog.confirm({ message })) !== 'Yes') return;
    this.sheet.dropEmployee();
  }
}
