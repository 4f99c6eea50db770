import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** A drop-down menu vanishes with the chosen entry: the focus goes back to the menu's button first. */
export function provideMenuFocus() {
  return provideEnvironmentInitializer(() => {
    const returnFocus = ({ target }: Event) =>
      (target as Element)
        .closest('.dropdown-item')
        ?.closest('[ngbDropdown]')
        ?.querySelector<HTMLElement>('[ngbDropdownToggle]')
        ?.focus();
    // Before the entry does its work: a dialog that it opens returns the focus to where it was.
    inject(DOCUMENT).addEventListener('click', returnFocus, { capture: true });
  });
}
