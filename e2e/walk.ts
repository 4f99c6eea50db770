// For journeys through every page of a portal, and those that wait until a page is still.
import type { Locator, Page, Request } from '@playwright/test';

/** Moves inside the portal, without loading it anew. */
export function goTo(page: Page, address: string) {
  return page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
}

/** What an answer or a press led to is drawn with the next frame, however late that comes; a dialog also fades. */
export function drawn(page: Page) {
  return page.evaluate(async () => {
    do {
      await new Promise<void>((done) =>
        requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(done))),
      );
    } while (document.querySelector('ngb-modal-window:not(.show)'));
  });
}

/** Waits until the page has drawn all answers and asks for nothing more, or for long. */
export function settling(page: Page) {
  const open = new Set<Request>();
  let asked = 0;
  page.on('request', (request) => {
    open.add(request);
    asked++;
  });
  page.on('requestfinished', (request) => open.delete(request));
  page.on('requestfailed', (request) => open.delete(request));
  return async () => {
    const end = Date.now() + 10_000;
    for (let calm = 0; calm < 2 && Date.now() < end;) {
      const before = asked;
      // A page that is just leaving can't be asked.
      const isDrawn = await drawn(page).then(
        () => true,
        () => false,
      );
      calm = isDrawn && !open.size && asked === before ? calm + 1 : 0;
    }
    open.clear();
  };
}

/**
 * Up to three buttons of the page; what many pages have is tried on one of them. An export opens nothing,
 * and would still run when its page is left; who logs out goes no further.
 */
export async function openersOf(page: Page, tried: Set<string>): Promise<Locator[]> {
  const buttons = page.locator('main').locator('button:visible:enabled');
  const names = await buttons.evaluateAll((all) =>
    all.map((button) => (button.ariaLabel ?? button.textContent).replace(/\d/g, '').trim()),
  );
  const fresh = names.flatMap((name, index) =>
    /print|download|imprimir|descargar|log out|cerrar sesión/i.test(name) ||
    tried.has(name) ||
    names.indexOf(name) !== index
      ? []
      : [index],
  );
  return fresh.slice(0, 3).map((index) => {
    tried.add(names[index]);
    return buttons.nth(index);
  });
}

/** Leaves the dialog, and the questions that it asks. */
export async function close(opened: Locator, settled: () => Promise<void>): Promise<boolean> {
  for (let tries = 0; tries < 4 && (await opened.count()); tries++) {
    const top = opened.last();
    // A message inside may have one as well.
    const cross = top.locator('.btn-close').last();
    const isQuestion = (await top.getAttribute('role')) === 'alertdialog';
    const way =
      !isQuestion && (await cross.isVisible()) ? cross : top.locator('.modal-footer button');
    await way
      .first()
      .click({ timeout: 5000 })
      .catch(() => undefined);
    await settled();
  }
  return !(await opened.count());
}
