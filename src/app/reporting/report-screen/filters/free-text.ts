/*
 * Keeps a text in one signal, which is the value of the filter as it stands. The control shows it
 * and hands each change to choose.
 */
import { Component, inject, input, signal } from '@angular/core';
import { TextField } from '../../../core/ui/field/text-field';
import { SAY } from '../../../core/ui/words';
import { ReportFilter } from './report-filter';

/** A text that may stay empty. */
export class FreeText extends ReportFilter<string> {
  readonly control = FreeTextControl;
  readonly value = signal('');

  constructor(readonly label: string) {
    super();
  }

  /**
   * Stores the text as it comes, spaces included. There is no clear here, which the filters given
   * to Modes must have.
   */
  choose(text: string): void {
    this.value.set(text);
    this.chosen();
  }
}

@Component({
  selector: 'app-free-text-control',
  imports: [TextField],
  template: `
    <app-text-field
      [label]="say(filter().label)"
      [value]="filter().value()"
      (valueChange)="filter().choose($event)"
    />
  `,
  styles: `
    :host {
      width: var(--filter-width, 11.5rem);
    }
  `,
})
export class FreeTextControl {
  readonly filter = input.required<FreeText>();

  protected readonly say = inject(SAY);
}
