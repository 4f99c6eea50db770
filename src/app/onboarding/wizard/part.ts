/*
 * Draws a component that the row's `part` function loads; another row loads anew, and until a
 * component has arrived the outlet gets null and shows nothing.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, input, resource } from '@angular/core';
import type { PartRow } from '../definition';

/** Loads what only one page has. */
@Component({
  selector: 'app-wizard-part',
  imports: [NgComponentOutlet],
  template: `<ng-container [ngComponentOutlet]="component.value() ?? null" />`,
})
export class Part {
  readonly row = input.required<PartRow>();

  protected readonly component = resource({
    params: this.row,
    loader: ({ params }) => params.part(),
  });
}
