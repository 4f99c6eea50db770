import { afterEveryRender } from '@angular/core';

/**
 * Gives the focus back to what had it when a dialog opened, unless the user goes elsewhere. The page often
 * reads again what the dialog has changed: the button rests meanwhile, and is drawn anew with its row.
 */
export class FocusReturn {
  private opener?: () => HTMLElement | undefined;

  constructor(private readonly document: Document) {
    afterEveryRender({ read: () => this.giveBack() });
    document.addEventListener('pointerdown', () => (this.opener = undefined));
  }

  /** For a dialog that opens now. Returns what is to be called once it has closed. */
  begin(): () => void {
    this.opener = undefined;
    const opener = placeOf(this.document.activeElement);
    return () => (this.opener = opener);
  }

  private giveBack(): void {
    if (!this.opener) return;
    const { activeElement: focused, body } = this.document;
    const opener = this.opener();
    if (focused && focused !== body && focused !== opener) this.opener = undefined;
    else if (!opener?.matches(':disabled')) opener?.focus({ preventScroll: true });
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
