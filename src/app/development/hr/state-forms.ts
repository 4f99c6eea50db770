import { Component, computed, inject, input } from '@angular/core';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { HrResourcesService, noStateForm } from '../../hr-resources/hr-resources-service';
import { DocumentList } from '../../hr-resources/workers-comp/document-list';
import { stateBriefAddress, type NamedState } from './state-brief';

/**
 * What a state wants to be filled in after an accident at work ("wc"), or what employers have to know
 * about its rules ("hr"). No page opens it.
 */
@Component({
  selector: 'app-workers-comp-posters-modal',
  imports: [DialogFrame, DocumentList, Loaded],
  template: `
    <app-dialog-frame [title]="title()">
      @if (pageSource() === 'hr') {
        <app-document-list [documents]="briefs()" />
      } @else {
        <h2>Download Forms</h2>
        <ng-container *appLoaded="reply">
          @if (forms().length) {
            <app-document-list [documents]="forms()" [limit]="35" />
          } @else {
            <p>No Forms Found.</p>
          }
        </ng-container>
      }
    </app-dialog-frame>
  `,
})
export class StateForms {
  readonly selectedState = input.required<NamedState>();
  readonly title = input('State Compliance and Forms');
  readonly downloadText = input('Download Poster');
  readonly pageSource = input.required<'wc' | 'hr'>();

  private readonly hrResourcesService = inject(HrResourcesService);

  protected readonly reply = replyTo(
    () => (this.pageSource() === 'wc' ? this.selectedState().ClientLocationStateCode : undefined),
    (state) => this.hrResourcesService.getGetWCStateForms(state),
  );
  protected readonly forms = computed(() =>
    allFilled(this.reply.data()?.Table, noStateForm).map(({ FileName, Description, Link }) => ({
      title: Description || FileName,
      address: Link,
    })),
  );
  protected readonly briefs = computed(() => [
    {
      title: `${this.selectedState().State} - ${this.downloadText()}`,
      address: stateBriefAddress(this.selectedState()),
    },
  ]);
}
