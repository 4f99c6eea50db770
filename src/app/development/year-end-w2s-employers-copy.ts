import { Component } from '@angular/core';
import { copyTypes } from '../year-end/employer-copies/copy-types';
import { EmployerCopies } from '../year-end/employer-copies/employer-copies';

/** The same for companies whose W-2s are stored, not written when they are asked for. */
@Component({
  selector: 'app-year-end-w2s-employers-copy',
  imports: [EmployerCopies],
  template: `<app-employer-copies [copyTypes]="copyTypes" />`,
})
export class YearEndW2sEmployersCopy {
  private readonly types = copyTypes();

  protected readonly copyTypes = [...this.types.storedW2, ...this.types.health];
}
