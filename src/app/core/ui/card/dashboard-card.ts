import { NgComponentOutlet } from '@angular/common';
import { Component, computed, input, resource, type Type } from '@angular/core';
import type { ReplyMessage } from '../../back-office/reply';
import { ReplyBox } from '../../messages/reply-box';
import { defaultText } from '../../messages/display-alert-message-service';
import { TelvaroLoader } from '../../messages/telvaro-loader';

/** A row of a dashboard's table: a component with the input `isInWidgetReorderMode`. */
export interface DashboardWidget {
  /** Its name in the saved order. Who saved one before a widget was built doesn't see that widget. */
  ref: string;
  title: string;
  isGranted: () => boolean;
  load: () => Promise<Type<unknown>>;
}

/** A widget of a dashboard, loaded when it first shows. */
@Component({
  selector: 'app-dashboard-card',
  imports: [NgComponentOutlet, ReplyBox, TelvaroLoader],
  template: `
    @if (failure(); as failure) {
      <app-reply-box [of]="failure" />
    } @else if (component.value(); as component) {
      <ng-container *ngComponentOutlet="component; inputs: inputs()" />
    } @else {
      <app-telvaro-loader [isLoading]="true" />
    }
  `,
  styles: `
    /* The card fills the room that is kept for it. */
    :host {
      --usual-room: 26rem;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
    :host ::ng-deep > *,
    :host ::ng-deep app-card {
      display: block;
      height: 100%;
    }
  `,
})
export class DashboardCard {
  readonly widget = input.required<DashboardWidget>();
  readonly isInWidgetReorderMode = input(false);

  protected readonly component = resource({
    params: this.widget,
    loader: ({ params }) => params.load(),
  });
  protected readonly inputs = computed(() => ({
    isInWidgetReorderMode: this.isInWidgetReorderMode(),
  }));
  protected readonly failure = computed(
    (): ReplyMessage | undefined =>
      this.component.error() && {
        type: 'warning',
        text: defaultText,
        retry: () => this.component.reload(),
      },
  );
}
