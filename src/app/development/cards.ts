/*
 * Shows a card grid with three sample widgets: a case list with buttons, a warning and a refresh,
 * a task list with nothing in it, and a card that stays in its loading state. Cards holds the
 * widget list and the reorder flag, which it binds two ways to the grid. The samples take a flag
 * of the same name as an input and hand it on to their card. They reach the grid through the
 * loaders that widget builds.
 */
import { Component, input, signal, type Type } from '@angular/core';
import type { ReplyMessage } from '../core/back-office/reply';
import { RefreshWindow } from '../core/session/refresh-window';
import { Card } from '../core/ui/card/card';
import { CardGrid } from '../core/ui/card/card-grid';
import { NothingHere } from '../core/ui/card/nothing-here';

@Component({
  selector: 'app-sample-cases',
  imports: [Card],
  template: `
    <app-card
      heading="Support"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [message]="message"
      [refresh]="refresh"
      (refreshed)="refresh.start()"
    >
      <button cardAction type="button" class="btn btn-sm btn-outline-primary">New Case</button>
      <ul class="mb-0">
        <li>Wrong tax code</li>
        <li>New worksite</li>
      </ul>
      <button cardButton type="button" class="btn btn-sm btn-outline-primary">See All</button>
    </app-card>
  `,
})
export class SampleCases {
  readonly isInWidgetReorderMode = input(false);
  protected readonly message: ReplyMessage = { type: 'warning', text: 'Closed cases are missing.' };
  protected readonly refresh = new RefreshWindow();

  constructor() {
    // Runs before the first render, so the lock is already off when the template binds refresh to
    // the card. Each SampleCases makes its own window, so other cards keep theirs.
    this.refresh.isLocked.set(false);
  }
}

@Component({
  selector: 'app-sample-tasks',
  imports: [Card, NothingHere],
  template: `
    <app-card heading="Tasks" [isInWidgetReorderMode]="isInWidgetReorderMode()">
      <app-nothing-here icon="clipboard-check" text="Nothing is waiting for you." />
    </app-card>
  `,
})
export class SampleTasks {
  readonly isInWidgetReorderMode = input(false);
}

@Component({
  selector: 'app-sample-loading',
  imports: [Card],
  template: `
    <app-card
      heading="Payroll"
      [isLoading]="true"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
    />
  `,
})
export class SampleLoading {
  readonly isInWidgetReorderMode = input(false);
}

/** The frame of dashboards: cards, and their order. */
@Component({
  selector: 'app-cards-sample',
  imports: [CardGrid],
  template: `
    <app-card-grid
      savedAs="cswDashboard"
      [widgets]="widgets"
      [(isInWidgetReorderMode)]="isInWidgetReorderMode"
    />
  `,
})
export class Cards {
  protected readonly isInWidgetReorderMode = signal(false);
  protected readonly widgets = [
    widget('Support', SampleCases),
    widget('Tasks', SampleTasks),
    widget('Payroll', SampleLoading),
  ];
}

function widget(title: string, component: Type<unknown>) {
  // The title doubles as ref, so renaming a widget changes its ref too. The class is already
  // imported, so load resolves at once and has nothing to fetch.
  return { ref: title, title, isGranted: () => true, load: () => Promise.resolve(component) };
}
