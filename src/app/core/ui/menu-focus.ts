import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** A drop-down menu vanishes with the chosen entry: the focus goes back to the menu's button first. */
export function provideMenuFocus() {
  return provideEnvironmentInitializer(() => {
    const document = inject(DOCUMENT);
    const returnFocus = ({ target }: Event) => {
      if (!(target as Element).closest('.dropdown-item')) return;
      // Not found from the entry: some menus stand at the end of the page, not beside their button.
      document.querySelector<HTMLElement>('[ngbDropdownToggle][aria-expanded=true]')?.focus();
    };
    // Before the entry does its work: a dialog that it opens returns the focus to where it was.
    document.addEventListener('click', returnFocus, { capture: true });
  });
}
