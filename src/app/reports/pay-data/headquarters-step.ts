/*
 * Lets the user pick the number under which the company files, and then the one location that is
 * its headquarters. Both choices are signals of the shared report service, which narrows the
 * locations to the chosen companies. The locations are loaded on demand, so this step has to ask
 * for them when it opens and again after each change of the number. An override ID held by the
 * service is shown beside the chosen location if it has no Company ID of its own.
 */
import { Component, computed, inject } from '@angular/core';
import { isSame } from '../../core/back-office/is-same';
import { Loaded } from '../../core/messages/loaded';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { Eeo1ReportService, type EeoClient, type EeoLocation } from './eeo1-report-service';

@Component({
  selector: 'app-eeo1-report-step2',
  imports: [DataGrid, GridCell, Loaded, SelectBox],
  template: `
    <p>
      As part of EEO-1 Component 1 Data Collection filing, multi-establishment employers must
      designate a headquarters establishment separately from their other establishments. A
      headquarters is often considered to be the main office site.<br />
      <strong>Note:</strong> The entity you select here must match the entity you register as your
      headquarters on the EEO-1 Component 1 Online Filing System (OFS)
    </p>
    <app-select-box
      class="fein mb-3"
      label="Select your headquarters entity:"
      [options]="feins()"
      [value]="report.step2_SELECTED_eeoRptFein() ?? null"
      (valueChange)="chooseFein($event)"
    />
    <ng-container *appLoaded="report.locations">
      <p class="mb-2">Select the establishment that is your company headquarters:</p>
      <app-data-grid
        search
        cards="narrow"
        label="Establishments"
        [rows]="locations()"
        [columns]="columns"
        [pageSize]="150"
      >
        <ng-container *appGridCell="let location of locations(); column: 'eeoUnitNumber'">
          {{ location.eeoUnitNumber || (isChosen(location) ? typedId() : '') }}
        </ng-container>
        <input
          *appGridCell="let location of locations(); column: 'headquarters'"
          type="checkbox"
          class="form-check-input"
          [attr.aria-label]="location.eeoLocationName + ', ' + location.eeoClientDbaName"
          [checked]="isChosen(location)"
          [disabled]="headquarters() && !isChosen(location)"
          (change)="toggle(location)"
        />
      </app-data-grid>
    </ng-container>
  `,
  styles: `
    .fein {
      max-width: 20rem;
    }
  `,
})
export class HeadquartersStep {
  protected readonly report = inject(Eeo1ReportService);
  protected readonly locations = this.report.step2_availableHeadquarterLocationsPerFein;
  protected readonly headquarters = this.report.step2_SELECTED_eeoRptHeadquarter;
  protected readonly typedId = this.report.step2_SELECTED_eeoRptHeadquarterOverrideUnitNumber;

  /**
   * The companies are already reduced to the first of each number. If 1 and 2 share number A and 3
   * has B, there are two options, with companies 1 and 3 as their values. A company without a
   * number is shown by its client ID.
   */
  protected readonly feins = computed(() =>
    this.report.step2_availableUniqueFeins().map((company) => ({
      value: company,
      text: company.eeoClientFeinNumber || company.eeoClientId,
    })),
  );
  /**
   * The last column has an id instead of a field, since its checkbox comes from the template. The
   * cell of eeoUnitNumber is also drawn there, to show the typed ID where the location has none.
   */
  protected readonly columns: GridColumn<EeoLocation>[] = [
    { field: 'eeoClientId', caption: 'Client ID' },
    { field: 'eeoClientLegalName', caption: 'Legal Name', wrap: true },
    { field: 'eeoClientDbaName', caption: 'DBA', wrap: true },
    { field: 'eeoClientFeinNumber', caption: 'FEIN' },
    { field: 'eeoLocationName', caption: 'Location Name', wrap: true },
    { field: 'eeoLocationStreetAddress', caption: 'Street Address', wrap: true },
    { field: 'eeoLocationCity', caption: 'City' },
    { field: 'eeoLocationState', caption: 'State' },
    { field: 'eeoLocationZipCode', caption: 'Zip Code' },
    { field: 'eeoUnitNumber', caption: 'OFS Company ID' },
    { id: 'headquarters', align: 'center', acts: true },
  ];

  constructor() {
    // Without this call the list would stay empty. Coming back with the same number sends no new
    // request, unless the last reply left a message; then it is tried again.
    this.report.locations.ask();
  }

  /**
   * The number must be set before asking, because ask reads the current choice; the other way
   * round it would look at the former number. The locations of the former number vanish at once,
   * and the chosen headquarters with them.
   */
  protected chooseFein(company: EeoClient | null): void {
    this.report.step2_SELECTED_eeoRptFein.set(company ?? undefined);
    this.report.locations.ask();
  }

  /** The list is made anew with each change of the companies. */
  protected isChosen(location: EeoLocation): boolean {
    return isSame(location, this.headquarters());
  }

  /**
   * While one location is chosen the template disables the boxes of the others, so changing
   * headquarters means unticking first. A change of headquarters also clears the typed Company ID,
   * which the service ties to this choice.
   */
  protected toggle(location: EeoLocation): void {
    this.headquarters.set(this.isChosen(location) ? undefined : location);
  }
}
