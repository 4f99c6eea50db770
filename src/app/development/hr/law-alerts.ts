import { Component, input, signal } from '@angular/core';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { ReadMore } from '../../core/ui/text/read-more';

/** All of them; one at a time is open. */
@Component({
  selector: 'app-law-alerts',
  imports: [DialogFrame, NothingHere, ReadMore],
  template: `
    <app-dialog-frame title="HR Compliance">
      @for (alert of alerts(); track $index) {
        <h2>{{ alert.title }}</h2>
        <app-read-more
          [isOpen]="openOne() === $index"
          (isOpenChange)="openOne.set($event ? $index : undefined)"
          >{{ alert.body }}</app-read-more
        >
        <hr />
      } @empty {
        <app-nothing-here text="No HR Compliance data." />
      }
    </app-dialog-frame>
  `,
})
export class LawAlerts {
  readonly alerts = input.required<readonly { title: string; body: string }[]>();

  protected readonly openOne = signal<number | undefined>(undefined);
}
