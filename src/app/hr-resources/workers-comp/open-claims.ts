/*
 * Shows each open claim as a card with its main facts and a button for the details, or a notice
 * when there are none. It doesn't check the status itself but shows whatever list it gets; Claims
 * filters it beforehand.
 */
import { TitleCasePipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import type { Claim } from './claim';
import { ClaimDetails } from './claim-details';

@Component({
  selector: 'app-workers-comp-open-claims',
  imports: [Card, NothingHere, RecordFields, TitleCasePipe],
  template: `
    <div class="row row-cols-1 row-cols-lg-2 g-3">
      @for (claim of workersCompOpenClaimsData(); track $index) {
        <div class="col">
          <app-card class="h-100" [heading]="claim.employeeName">
            <p class="text-body-secondary">
              {{ claim.employeeTitle | titlecase }}<br />{{ claim.employeeCompany }}
            </p>
            <app-record-fields [record]="claim" [fields]="fields" />
            <button
              cardButton
              type="button"
              class="btn btn-outline-primary"
              (click)="openDetails(claim)"
            >
              View Claim
            </button>
          </app-card>
        </div>
      }
    </div>
    @if (!workersCompOpenClaimsData().length) {
      <app-nothing-here text="No open workers' comp claims found." />
    }
  `,
})
export class OpenClaims {
  /**
   * In the order of the back office, since filtering keeps it and this view offers no sorting.
   * Cards are tracked by position, so claims with the same number or none can stand side by side.
   */
  readonly workersCompOpenClaimsData = input.required<readonly Claim[]>();

  private readonly dialog = inject(Dialog);

  /**
   * Each field names a property of Claim whose text is shown as it is. The labels match those in
   * ClaimDetails, so a change of wording concerns both.
   */
  protected readonly fields: RecordField<Claim>[] = [
    { label: 'CLAIM', field: 'claim' },
    { label: 'STATUS', field: 'status' },
    { label: 'INJURY', field: 'injury' },
    { label: 'UPDATED', field: 'updated' },
    { label: 'CLAIM TYPE', field: 'claimType' },
  ];

  /**
   * Opens the same dialog as the list of all claims, with the claim already loaded, so no further
   * request is made here.
   */
  protected openDetails(workersCompClaim: Claim): void {
    this.dialog.open(ClaimDetails, { size: 'lg', inputs: { workersCompClaim } });
  }
}
