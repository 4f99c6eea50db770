import { afterEveryRender } from '@angular/core';
import { isFocusLost, keepFocusIn } from '../../page/free-focus';

/** What can't have the focus for the moment, as while its request runs. */
const atRest = ':disabled, [inert] *';

/** The window of a dialog, and what has the focus in one that fades. */
const closing = 'ngb-modal-window, ngb-modal-window:not(.show) *';

/**
 * Gives the focus back to what had it when a dialog opened, or when it began to rest, unless the user goes
 * elsewhere. The page often reads again what the dialog has changed: the button rests meanwhile, and is
 * drawn anew with its row. When that takes long, or it is gone for good, its surroundings keep the focus.
 */
export class FocusReturn {
  private opener?: () => HTMLElement | undefined;
  /** That of a dialog which has closed below another one. */
  private missed?: () => HTMLElement | undefined;
  /** What had the focus last, and all that it stands in. */
  private last: HTMLElement[] = [];

  constructor(private readonly document: Document) {
    afterEveryRender({ read: () => this.giveBack() });
    document.addEventListener('pointerdown', ({ target }) => {
      this.opener = undefined;
      // What has the focus already gets no second one.
      if (!this.last[0]?.contains(target as Node)) this.last = [];
    });
    document.addEventListener('focusin', ({ target }) => {
      this.last = [];
      let part = target as HTMLElement | null;
      for (; part && part !== document.body; part = part.parentElement) this.last.push(part);
    });
  }

  /** For a dialog that opens now. Returns what is to be called once it has closed. */
  begin(): () => void {
    const before = this.opener;
    this.opener = undefined;
    // What rests has given it to the page, or to its surroundings, by now.
    const opener = (isFocusLost(this.document) && before) || placeOf(this.document.activeElement);
    return () => {
      const { missed } = this;
      const isBelow = !!this.document.activeElement?.closest('ngb-modal-window.show');
      this.missed = isBelow ? opener : undefined;
      this.opener = () => opener() ?? missed?.();
      this.giveBack();
    };
  }

  private giveBack(): void {
    const { activeElement: focused } = this.document;
    if (focused?.matches(atRest)) {
      this.opener = placeOf(focused);
      // Most rest for a moment only.
      setTimeout(() => this.stayNear(), 500);
    }
    const opener = this.opener?.();
    const isFree = isFocusLost(this.document) || focused!.matches(closing);
    if (!isFree && focused !== opener) this.opener = undefined;
    else if (!opener?.matches(atRest)) opener?.focus({ preventScroll: true });
    if (this.last[0]?.isConnected === false) this.stayNear();
  }

  private stayNear(): void {
    for (const place of this.last) {
      if (this.document.activeElement !== this.document.body) return;
      if (place.isConnected && !place.matches(atRest)) keepFocusIn(place);
    }
  }
}

/** Finds an element again, or the one that was drawn in its place. */
function placeOf(element: Element | null): () => HTMLElement | undefined {
  const steps: { parent: Element; index: number }[] = [];
  for (let child = element; child?.parentElement; child = child.parentElement) {
    const parent = child.parentElement;
    steps.push({ parent, index: [...parent.children].indexOf(child) });
  }
  return () => {
    if (element?.isConnected) return element as HTMLElement;
    let found = steps.find(({ parent }) => parent.isConnected)?.parent;
    for (const { parent, index } of steps.toReversed()) {
      if (found && (parent === found || !parent.isConnected)) found = found.children[index];
    }
    const isAlike =
      found?.localName === element?.localName && found?.textContent === element?.textContent;
    return isAlike ? (found as HTMLElement) : undefined;
  };
}
