import { Component, inject, input } from '@angular/core';
import type { replyTo, ReplyMessage } from '../core/back-office/reply';
import { DisplayAlertMessageService } from '../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../core/messages/global-display-message';
import { ReplyBox } from '../core/messages/reply-box';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { PageHeading } from '../core/page/page-heading';

/**
 * A page with a list that the company keeps. The list stays when it can't be read again.
 *
 * ```html
 * <app-list-page heading="Events" [reply]="events" [change]="removing.message()">
 *   <button pageAction type="button" class="btn btn-primary" (click)="add()">Add Event</button>
 *   <app-data-grid [rows]="events.known()?.companyEvents" … />
 * </app-list-page>
 * ```
 */
@Component({
  selector: 'app-list-page',
  imports: [GlobalDisplayMessage, PageHeading, ReplyBox, TelvaroLoader],
  template: `
    <app-page-heading [text]="heading()">
      <ng-content select="[pageAction]" />
    </app-page-heading>
    <app-global-display-message />
    <app-reply-box [of]="change()" />
    <app-reply-box [of]="reply().message()" />
    @if (reply().known()) {
      <ng-content />
    } @else {
      <app-telvaro-loader [isLoading]="reply().isLoading()" />
    }
  `,
})
export class ListPage {
  readonly heading = input.required<string>();
  readonly reply = input.required<ReturnType<typeof replyTo>>();
  /** Why a change that has no dialog of its own wasn't made. */
  readonly change = input<ReplyMessage>();

  constructor() {
    inject(DisplayAlertMessageService).resetGlobalMessage();
  }
}
