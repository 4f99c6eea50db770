import { DestroyRef, DOCUMENT, inject, Injector, Service } from '@angular/core';
import { ActivatedRoute, CanDeactivateFn, Route, Router } from '@angular/router';
import { Sending } from '../back-office/sending';
import { AuthService } from '../session/auth-service';
import { Dialog, DialogHandle } from '../ui/dialog/dialog';
import { WORDS } from '../ui/words';

/** What ends: a page, or a dialog. */
type Place = Route | DialogHandle | null;

interface Holder {
  /** A dialog also ends with the page below it. */
  places: Place[];
  isUnsaved: () => boolean;
}

/**
 * Asks before unsaved work is lost, whichever way the user leaves. A screen says that it holds some:
 *
 *     constructor() {
 *       askBeforeLeaving(() => this.form().dirty());
 *     }
 *
 * A dialog then asks at Escape, ×, "back" and `dismiss()`, a page at every navigation. What ends the
 * screen in another way (log-off, another company or portal) asks first:
 *
 *     if (await this.unsavedWork.canLeave()) …
 */
@Service()
export class UnsavedWork {
  private readonly dialog = inject(Dialog);
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private readonly sending = inject(Sending);
  private readonly holders = new Set<Holder>();
  private question?: Promise<boolean>;

  constructor() {
    // The work belonged to the former user or company.
    inject(AuthService).cachesDropped.subscribe(() => this.holders.clear());
    this.document.defaultView?.addEventListener('beforeunload', (event) => {
      if (this.isUnsaved()) event.preventDefault();
    });
  }

  /** Whether nothing is unsaved, or the user gives it up. */
  canLeave(place?: Place): Promise<boolean> {
    if (!this.isUnsaved(place)) return Promise.resolve(true);
    // A navigation may end several screens at once.
    this.question ??= this.ask(place instanceof DialogHandle).finally(
      () => (this.question = undefined),
    );
    return this.question;
  }

  /** Returns the function that ends it. */
  hold(holder: Holder): () => void {
    this.holders.add(holder);
    return () => this.holders.delete(holder);
  }

  private isUnsaved(place?: Place): boolean {
    // A cell of a grid hands over what was typed when it is left.
    const cell = this.document.querySelector('[data-editor]:focus');
    cell?.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
    return [...this.holders].some(
      (holder) => (place === undefined || holder.places.includes(place)) && holder.isUnsaved(),
    );
  }

  private async ask(inDialog: boolean): Promise<boolean> {
    const words = this.injector.get(WORDS)();
    const [title, message, stay, leave] = this.sending.changes
      ? [words.txt_sending, words.txt_sending_leave, words.txt_stay, words.txt_leave]
      : [
          words.txt_unsaved,
          inDialog ? words.txt_unsaved_dialog : words.txt_unsaved_page,
          words.txt_can,
          words.txt_exit,
        ];
    const answer = await this.dialog.confirm({
      title,
      message,
      buttons: [stay, leave],
      size: 'md',
      closable: true,
    });
    return answer === leave;
  }
}

/** For the constructor of a screen, or of a part of one: guards the work until the component ends. */
export function askBeforeLeaving(isUnsaved: () => boolean): void {
  const route = routeOf(inject(ActivatedRoute), inject(Router));
  if (route && !route.canDeactivate?.includes(unsavedWorkGuard)) {
    route.canDeactivate = [...(route.canDeactivate ?? []), unsavedWorkGuard];
  }
  const dialog = inject(DialogHandle, { optional: true });
  const unsavedWork = inject(UnsavedWork);
  if (dialog) dialog.canLeave = () => unsavedWork.canLeave(dialog);
  inject(DestroyRef).onDestroy(unsavedWork.hold({ places: [route, dialog], isUnsaved }));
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
