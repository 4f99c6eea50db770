import { DestroyRef, Directive, inject, TemplateRef } from '@angular/core';
import { RosterSheet } from '../sheet/roster-sheet';

/** The buttons that a step puts beside the title, in place of Save, BACK and NEXT STEP. */
@Directive({ selector: '[appStepActions]' })
export class StepActions {
  constructor() {
    const { actions } = inject(RosterSheet);
    actions.set(inject(TemplateRef));
    inject(DestroyRef).onDestroy(() => actions.set(undefined));
  }
}
