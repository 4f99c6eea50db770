import { inject, linkedSignal, untracked } from '@angular/core';
import type { NgbNavChangeEvent } from '@ng-bootstrap/ng-bootstrap/nav';
import { DialogHandle } from '../core/ui/dialog/dialog';
import { UnsavedWork } from '../core/unsaved-work/unsaved-work';

/** The tab that a dialog of tasks shows. Before another one opens, the user gives up what they typed. */
export function taskTabs(first = () => 'tab-pending') {
  const unsavedWork = inject(UnsavedWork);
  const dialog = inject(DialogHandle);
  const selected = linkedSignal(() => untracked(first));
  return {
    selected: selected.asReadonly(),
    /** For `navChange` of the tabs. */
    change: async (to: NgbNavChangeEvent<string>): Promise<void> => {
      to.preventDefault();
      if (await unsavedWork.canLeave(dialog)) selected.set(to.nextId);
    },
  };
}
