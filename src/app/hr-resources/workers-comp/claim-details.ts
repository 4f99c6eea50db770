/*
 * Shows one claim in a dialog: who was hurt, the main facts, and below them the entries of the
 * case. It only reads the claim it is given, and both claim lists open it the same way. The rule
 * between entries is left out before the first, so a claim from readClaim, which has just one
 * entry, shows none.
 */
import { TitleCasePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { isStatusOpen, type Claim } from './claim';

@Component({
  selector: 'app-workers-comp-claim-details-modal',
  imports: [DialogFrame, ReadOnlyField, TitleCasePipe],
  template: `
    @let claim = workersCompClaim();
    <app-dialog-frame title="Claim Details">
      <h2>{{ claim.employeeName }}</h2>
      <p class="text-body-secondary">
        {{ claim.employeeTitle | titlecase }}<br />{{ claim.employeeCompany }}
      </p>
      <div class="row row-cols-2 row-cols-sm-3 g-3 mb-4">
        <app-read-only-field label="CLAIM">{{ claim.claim }}</app-read-only-field>
        <app-read-only-field label="STATUS"
          ><span [class.text-success]="isStatusOpen(claim)">{{
            claim.status
          }}</span></app-read-only-field
        >
        <app-read-only-field label="INJURY">{{ claim.injury }}</app-read-only-field>
        <app-read-only-field label="UPDATED">{{ claim.updated }}</app-read-only-field>
        <app-read-only-field label="CLAIM TYPE">{{ claim.claimType }}</app-read-only-field>
      </div>
      <h3 class="small text-body-secondary">CASE DETAILS</h3>
      @for (entry of claim.details; track $index) {
        @if (!$first) {
          <hr />
        }
        <strong>{{ entry.detailsActionTaken }}</strong>
        <p class="mb-0">{{ sentence(entry.detailsDesc) }}</p>
      }
    </app-dialog-frame>
  `,
})
export class ClaimDetails {
  readonly workersCompClaim = input.required<Claim>();

  protected readonly isStatusOpen = isStatusOpen;

  /**
   * Turns text in capitals into sentence case: 'SLIPPED ON ICE' becomes 'Slipped on ice'.
   * Everything after the first character is lowered, names and later sentences included. An empty
   * text stays empty, because charAt then returns an empty string.
   */
  protected sentence(text: string): string {
    return text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
  }
}
