/*
 * Passes a plan's id and year to PlanDocuments.find and shows the address that comes back as a
 * list of one link. Until then the loader stands in its place.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { LinkList } from '../../core/ui/card/link-list';
import { PlanDocuments } from './plan-documents';

/**
 * Looks for a plan's document and leads to it.
 *
 *     <app-plan-document-link [planId]="plan.planId" [planYear]="plan.planYear" />
 */
@Component({
  selector: 'app-plan-document-link',
  imports: [LinkList, TelvaroLoader],
  template: `
    @if (links(); as links) {
      <app-link-list [links]="links" />
    } @else {
      <app-telvaro-loader [isLoading]="true" />
    }
  `,
  styles: `
    :host {
      display: block;
      --loader-space: 0.25rem;
    }
  `,
})
export class PlanDocumentLink {
  readonly planId = input.required<string>();
  /** Many plans have none. */
  readonly planYear = input<string>();
  readonly label = input('SBC');

  private readonly planDocuments = inject(PlanDocuments);
  /**
   * Both inputs are read in the first function, whose result is what the second one searches with.
   */
  private readonly address = replyTo(
    () => ({ planId: this.planId(), planYear: this.planYear() }),
    ({ planId, planYear }) => this.planDocuments.find(planId, planYear),
  );
  /**
   * Undefined without an address, which the template takes for loading. A plan without a document
   * doesn't leave the loader turning, since `find` then gives the address of the PDF that says so.
   */
  protected readonly links = computed(() => {
    const address = this.address.data();
    return address && [{ name: this.label(), address }];
  });
}
