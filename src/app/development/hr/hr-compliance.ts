import { Component, computed, inject } from '@angular/core';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { plainText } from '../../core/ui/text/plain-text';
import { HrResourcesService, noLawAlert } from '../../hr-resources/hr-resources-service';
import { HrComplianceDetails } from './hr-compliance-details';
import { LawAlerts } from './law-alerts';

/** What changes in employment law. No page shows it. */
@Component({
  selector: 'app-hr-compliance',
  imports: [Card, NothingHere],
  template: `
    <app-card heading="HR Compliance" [isLoading]="reply.isLoading()" [message]="reply.message()">
      @for (alert of shortAlerts(); track $index) {
        <button type="button" class="btn btn-link p-0 text-start" (click)="openAll()">
          {{ alert.title }}
        </button>
        <p>{{ alert.body }}</p>
      } @empty {
        @if (reply.data()) {
          <app-nothing-here text="No HR Compliance data." />
        }
      }
      <ng-container ngProjectAs="[cardButton]">
        @if (shortAlerts().length) {
          <button type="button" class="btn btn-outline-primary" (click)="openAll()">See All</button>
        }
        <button type="button" class="btn btn-outline-primary" (click)="openDetails()">
          DETAILS
        </button>
      </ng-container>
    </app-card>
  `,
})
export class HrCompliance {
  private readonly clientId = inject(AuthService).getClientID();
  private readonly hrResourcesService = inject(HrResourcesService);
  private readonly dialog = inject(Dialog);

  protected readonly reply = replyTo(
    () => this.clientId,
    (clientId) => this.hrResourcesService.getThinkHrGetLawAlertsList(clientId),
  );
  private readonly alerts = computed(() => allFilled(this.reply.data()?.LawAlerts, noLawAlert));
  protected readonly shortAlerts = computed(() =>
    this.alerts()
      .slice(0, 4)
      .map(({ Title, Body }) => ({ title: shortText(Title), body: shortText(Body) })),
  );

  protected openAll(): void {
    const alerts = this.alerts().map(({ Title, Body }) => ({
      title: plainText(Title),
      body: plainText(Body),
    }));
    this.dialog.open(LawAlerts, { size: 'lg', inputs: { alerts } });
  }

  protected openDetails(): void {
    this.dialog.open(HrComplianceDetails, { size: 'xs' });
  }
}

/** Cut before its markup is read. */
export function shortText(markup: string): string {
  return plainText(markup.slice(0, 60)) + (markup.length < 60 ? '' : '...');
}
