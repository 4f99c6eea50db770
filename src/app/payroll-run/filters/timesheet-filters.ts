/*
 * Lets the user tick codes on a private draft of the filter and stores it only when it is applied.
 * A draft that would leave no employee is refused with a message, and the dialog stays open.
 * Closing without applying leaves the stored filter untouched.
 */
import { Component, inject, input, signal } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import type { TimesheetRow } from '../run-state/timesheet';
import {
  PayrollTsFiltersService,
  type FilterKind,
  type FilterName,
} from './payroll-ts-filters-service';

/** Asks which employees a timesheet shows. */
@Component({
  selector: 'app-payroll-run-timesheet-filters',
  imports: [AlertBox, DialogFrame, NothingHere],
  templateUrl: './timesheet-filters.html',
  styleUrl: './timesheet-filters.scss',
})
export class TimesheetFilters {
  private readonly payrollTsFiltersService = inject(PayrollTsFiltersService);
  protected readonly dialog = inject(DialogHandle);

  readonly rows = input.required<readonly TimesheetRow[]>();
  readonly kinds = input.required<readonly FilterKind[]>();

  /**
   * Starts from the filter in force, so earlier ticks are shown.
   */
  protected readonly chosen = signal(this.payrollTsFiltersService.selectedFilterOptions());
  /** Told until the choice changes */
  protected readonly findsNobody = signal(false);

  /**
   * Adds the code, or removes it if it was there: with P1 picked, P2 gives P1 and P2, and P1 again
   * leaves P2. New objects are built because the draft begins as the very object the service
   * holds.
   */
  protected toggle(name: FilterName, code: string): void {
    this.findsNobody.set(false);
    this.chosen.update((chosen) => {
      const codes = chosen[name] ?? [];
      const others = codes.filter((other) => other !== code);
      return { ...chosen, [name]: others.length < codes.length ? others : [...codes, code] };
    });
  }

  /**
   * The draft is tried on the rows first, so a filter that empties the timesheet is never stored
   * from here.
   */
  protected apply(): void {
    this.findsNobody.set(!this.payrollTsFiltersService.filter(this.rows(), this.chosen()).length);
    if (this.findsNobody()) return;
    this.payrollTsFiltersService.selectedFilterOptions.set(this.chosen());
    this.dialog.close();
  }

  /**
   * Takes effect at once, without a further "apply".
   */
  protected clear(): void {
    this.payrollTsFiltersService.initFilterVariables();
    this.dialog.close();
  }
}
