import { DestroyRef, DOCUMENT, inject, Service } from '@angular/core';
import { ActivatedRoute, CanDeactivateFn, Route, Router } from '@angular/router';
import { AuthService } from '../session/auth-service';
import { Dialog } from '../ui/dialog/dialog';

const exit = 'Exit without saving';

interface Holder {
  route: Route | null;
  isUnsaved: () => boolean;
}

/**
 * Asks before unsaved work is lost, whichever way the user leaves. A screen says that it holds some:
 *
 *     constructor() {
 *       askBeforeLeaving(() => this.form.dirty);
 *     }
 *
 * What ends the screen other than by a navigation (log-off, another company or portal) asks first:
 *
 *     if (await this.unsavedWork.canLeave()) …
 */
@Service()
export class UnsavedWork {
  private readonly dialog = inject(Dialog);
  private readonly holders = new Set<Holder>();
  private question?: Promise<boolean>;

  constructor() {
    // The work belonged to the former user or company.
    inject(AuthService).cachesDropped.subscribe(() => this.holders.clear());
    inject(DOCUMENT).defaultView?.addEventListener('beforeunload', (event) => {
      if (this.isUnsaved()) event.preventDefault();
    });
  }

  /** Whether nothing is unsaved, or the user gives it up. */
  canLeave(route?: Route | null): Promise<boolean> {
    if (!this.isUnsaved(route)) return Promise.resolve(true);
    // A navigation may end several screens at once.
    this.question ??= this.ask().finally(() => (this.question = undefined));
    return this.question;
  }

  /** Returns the function that ends it. */
  hold(holder: Holder): () => void {
    this.holders.add(holder);
    return () => this.holders.delete(holder);
  }

  private isUnsaved(route?: Route | null): boolean {
    return [...this.holders].some(
      (holder) => (route === undefined || holder.route === route) && holder.isUnsaved(),
    );
  }

  private async ask(): Promise<boolean> {
    const answer = await this.dialog.confirm({
      title: 'Alert - Unsaved Changes',
      message:
        'You have unsaved changes in your worksheet. If you leave the page without saving, your changes will be lost.',
      buttons: ['Cancel', exit],
      size: 'md',
      closable: true,
    });
    return answer === exit;
  }
}

/** For the constructor of a screen, or of a part of one: guards the work until the component ends. */
export function askBeforeLeaving(isUnsaved: () => boolean): void {
  const route = routeOf(inject(ActivatedRoute), inject(Router));
  if (route && !route.canDeactivate?.includes(unsavedWorkGuard)) {
    route.canDeactivate = [...(route.canDeactivate ?? []), unsavedWorkGuard];
  }
  inject(DestroyRef).onDestroy(inject(UnsavedWork).hold({ route, isUnsaved }));
}

const unsavedWorkGuard: CanDeactivateFn<unknown> = (_, { routeConfig }) =>
  inject(UnsavedWork).canLeave(routeConfig);

/** A dialog stands outside the routes: it ends with the page below it. */
function routeOf(route: ActivatedRoute, router: Router): Route | null {
  if (route.routeConfig) return route.routeConfig;
  let page = router.routerState.root;
  while (page.firstChild) page = page.firstChild;
  return page.routeConfig;
}
