import { DestroyRef, DOCUMENT, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  ActivatedRoute,
  CanDeactivateFn,
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  Route,
  Router,
} from '@angular/router';
import { debounceTime, fromEvent, merge, Subject, tap } from 'rxjs';
import { Sending } from '../back-office/sending';
import { Phone } from '../phone/phone';
import { AuthService } from '../session/auth-service';
import { SessionTimeoutService } from '../session/session-timeout-service';
import { Dialog, DialogHandle } from '../ui/dialog/dialog';
import { Entries } from '../ui/field/entries';
import { FieldInUse } from '../ui/field/field-in-use';
import { WORDS } from '../ui/words';
import { isUnsavedElsewhere, unsavedWork } from './unsaved-elsewhere';

/** What ends: a page, or a dialog. */
type Place = Route | DialogHandle | null;

interface Holder {
  /** A dialog also ends with the page below it. */
  places: Place[];
  isUnsaved?: () => boolean;
  /** The answer to what is on its way: nothing is lost, but it comes too late to be seen. */
  answer?: () => Promise<unknown> | undefined;
}

/**
 * Asks before unsaved work is lost, whichever way the user leaves. A screen says that it holds some:
 *
 *     constructor() {
 *       askBeforeLeaving(() => this.form().dirty());
 *     }
 *
 * A dialog then asks at Escape, ×, "back" and `dismiss()`, a page at every navigation. What ends the
 * screen in another way (another company or portal) asks first:
 *
 *     if (await this.unsavedWork.canLeave()) …
 *
 * What a session takes along that ends by itself, the sign-in page tells.
 */
@Service()
export class UnsavedWork {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly document = inject(DOCUMENT);
  private readonly fieldInUse = inject(FieldInUse);
  private readonly injector = inject(Injector);
  private readonly sending = inject(Sending);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private readonly holders = new Set<Holder>();
  private readonly channel = new BroadcastChannel(unsavedWork);
  private question?: Promise<boolean>;
  /** The pages that the user has agreed to leave on the way to another one. */
  private readonly left = new Set<Place>();

  constructor() {
    // The work belonged to the former user or company.
    this.authService.cachesDropped.subscribe(() => this.holders.clear());
    this.authService.leaving.subscribe(() => this.noteLoss());
    const entries = inject(Entries);
    inject(Router).events.subscribe((event) => {
      if (event instanceof NavigationEnd) entries.forget();
      const isOver =
        event instanceof NavigationCancel
          ? event.code !== NavigationCancellationCode.Redirect
          : event instanceof NavigationEnd || event instanceof NavigationError;
      if (isOver) this.left.clear();
    });
    const { isNative } = inject(Phone);
    let called = -Infinity;
    fromEvent<MouseEvent>(this.document, 'click', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target, timeStamp }) => {
        const programs = '[href^="tel:"], [href^="mailto:"]';
        const link = (target as Element).closest<HTMLAnchorElement>(programs);
        if (!link) return;
        if (isNative) called = timeStamp;
        else if (this.heldIn()) openBeside(link);
      });
    fromEvent(this.document.defaultView!, 'beforeunload')
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        // The phone shell tells it of such a link, too, though the page stays.
        const isCall = event.timeStamp - called < 500;
        if (!isCall && this.heldIn()) event.preventDefault();
      });
    this.answerOtherTabs();
  }

  /**
   * Whether nothing is unsaved or on its way, or the user gives it up. Without a place, all ends. With
   * `mustChoose`, the question also outlives the answer to what is on its way.
   */
  canLeave(place?: Place, mustChoose = false): Promise<boolean> {
    const held = this.heldIn(place);
    if (!held) return Promise.resolve(true);
    // A navigation may end several screens at once.
    this.question ??= this.ask(held, place, mustChoose).finally(() => (this.question = undefined));
    return this.question;
  }

  /** Logs out, unless the user stays for what is unsaved or on its way. */
  async logOut(reason: string): Promise<void> {
    // If the question went by itself, who has turned away would still be signed in, without a word.
    if (!(await this.canLeave(undefined, true))) return;
    // Who presses twice is asked once.
    this.question ??= this.canEndOtherTabs().finally(() => (this.question = undefined));
    if (!(await this.question)) return;
    // Nobody needs to be told what they have just given up.
    this.holders.clear();
    this.sessionTimeoutService.logoutSession(reason);
  }

  /** Their session ends, too. Whoever logs out may close the browser at once: nothing waits long for their answers. */
  private async canEndOtherTabs(): Promise<boolean> {
    if (!(await isUnsavedElsewhere(100, this.channel))) return true;
    const { txt_unsaved: title, txt_can, txt_exit } = this.injector.get(WORDS)();
    const answer = await this.dialog.confirm({
      title,
      message: 'Another tab has unsaved changes. If you log out, they will be lost.',
      buttons: [txt_can, txt_exit],
      size: 'md',
      closable: true,
    });
    return answer === txt_exit;
  }

  /** For a navigation. Its page may lead on to another one, and nobody is asked twice. */
  async canNavigate(page: Place): Promise<boolean> {
    if (this.left.has(page)) return true;
    const isLeft = await this.canLeave(page);
    if (isLeft) this.left.add(page);
    return isLeft;
  }

  /** Returns the function that ends it. */
  hold(holder: Holder): () => void {
    this.holders.add(holder);
    return () => this.holders.delete(holder);
  }

  /** A sign-in page that opens there, or "Log out", would end the session. */
  private answerOtherTabs(): void {
    inject(DestroyRef).onDestroy(() => this.channel.close());
    this.channel.addEventListener('message', ({ data }) => {
      if (data === 'ask' && this.isHeld()) this.channel.postMessage('unsaved');
    });
    // Phones put a tab to sleep that nobody sees: it can't answer any more, but keeps its lock.
    let unlock = (): void => undefined;
    const answered = new Subject<void>();
    merge(fromEvent(this.document, 'visibilitychange'), this.authService.cachesDropped, answered)
      .pipe(
        tap(() => unlock()),
        // A page that is left hears it, too, but has gone by then.
        debounceTime(1000),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        if (!this.document.hidden || !this.isHeld()) return;
        const isSeen = new Promise<void>((resolve) => (unlock = resolve));
        navigator.locks?.request(unsavedWork, { mode: 'shared' }, () => isSeen);
        // What was on its way is saved then.
        const answers = this.answersIn();
        if (answers.length) Promise.all(answers).then(() => answered.next());
      });
  }

  /** Whoever types in a cell of a grid comes back to it: unlike `heldIn`, this leaves it alone. */
  private isHeld(): boolean {
    // A registration outlives the session.
    if (this.authService.isOver() || this.authService.isOnRegistration()) return false;
    return !!this.document.querySelector('[data-editor=typed]') || !!this.workIn();
  }

  private noteLoss(): void {
    const held = this.heldIn();
    // A tab that woke late must not tell it to whoever has signed in since.
    const isTakenOver = this.authService.isOver() && this.authService.isLoggedIn();
    if (!held || isTakenOver) return;
    // What is still being looked up for a change has not been sent.
    const isSent = held === 'sending' && this.sending.changes.size > 0;
    this.authService.setSessionLoss(isSent ? 'unanswered' : 'unsaved');
    for (const change of this.sending.changes) {
      // The answer may be the one that has ended the session.
      change.then((isRefused) => isRefused && this.authService.setSessionLoss('refused'));
    }
  }

  private heldIn(place?: Place): 'sending' | 'unsaved' | undefined {
    // A cell of a grid hands over what was typed when it is left.
    const field = this.fieldInUse.get();
    if (field?.matches('[data-editor]')) {
      field.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
    }
    return this.workIn(place);
  }

  private workIn(place?: Place): 'sending' | 'unsaved' | undefined {
    if (this.answersIn(place).length) return 'sending';
    return this.holdersIn(place).some(({ isUnsaved }) => isUnsaved?.()) ? 'unsaved' : undefined;
  }

  private holdersIn(place?: Place): Holder[] {
    return [...this.holders].filter(({ places }) => place === undefined || places.includes(place));
  }

  private answersIn(place?: Place): Promise<unknown>[] {
    const answers = this.holdersIn(place).flatMap(({ answer }) => answer?.() ?? []);
    // With the company or the tab ends also what was sent from screens that have closed.
    return place === undefined ? [...answers, ...this.sending.changes] : answers;
  }

  private async ask(
    held: 'sending' | 'unsaved',
    place?: Place,
    mustChoose = false,
  ): Promise<boolean> {
    const words = this.injector.get(WORDS)();
    const loss = place instanceof DialogHandle ? words.txt_unsaved_dialog : words.txt_unsaved_page;
    const delay = place === undefined ? words.txt_sending_end : words.txt_sending_leave;
    const [title, message, stay, leave] =
      held === 'sending'
        ? [words.txt_sending, delay, words.txt_stay, words.txt_leave]
        : [words.txt_unsaved, loss, words.txt_can, words.txt_exit];
    const dialog = place instanceof DialogHandle ? place : undefined;
    const isTakenBack = held === 'sending' && !mustChoose;
    const answer = await this.dialog.confirm({
      title,
      message,
      buttons: [stay, leave],
      size: 'md',
      closable: true,
      // Nobody has to choose any more once the answer is there.
      about: isTakenBack ? { closed: Promise.all(this.answersIn(place)) } : dialog,
    });
    if (answer !== leave) return false;
    // It may have been refused since.
    const isRefused = held === 'sending' && this.heldIn(place) === 'unsaved';
    return isRefused ? this.ask('unsaved', place) : true;
  }
}

/** For the constructor of a screen, or of a part of one: guards the work until the component ends. */
export function askBeforeLeaving(isUnsaved: () => boolean): void {
  hold({ isUnsaved });
}

/** The same for what a `saver` sends, which does this by itself. */
export function askWhileSending(answer: () => Promise<unknown> | undefined): void {
  hold({ answer });
}

/**
 * For the end of a dialog's constructor, when it asks in its own words. These can't take back what is on
 * its way: then the common question stays.
 */
export function askInstead(saving: { isSaving: () => boolean }, ask: () => Promise<boolean>): void {
  const handle = inject(DialogHandle);
  const { canLeave } = handle;
  handle.canLeave = () => (saving.isSaving() ? canLeave!() : ask());
}

/** The dialog or page of a component: for `canLeave`, where the user gives up only what it holds. */
export function ownPlace(): Place {
  const route = inject(ActivatedRoute, { optional: true });
  return inject(DialogHandle, { optional: true }) ?? route?.routeConfig ?? null;
}

function hold(work: Omit<Holder, 'places'>): void {
  const dialog = inject(DialogHandle, { optional: true });
  const route = routeOf(inject(ActivatedRoute, { optional: true }), dialog, inject(Router));
  if (route && !route.canDeactivate?.includes(unsavedWorkGuard)) {
    route.canDeactivate = [...(route.canDeactivate ?? []), unsavedWorkGuard];
  }
  const unsavedWork = inject(UnsavedWork);
  if (dialog) dialog.canLeave = () => unsavedWork.canLeave(dialog);
  inject(DestroyRef).onDestroy(unsavedWork.hold({ ...work, places: [route, dialog] }));
}

const unsavedWorkGuard: CanDeactivateFn<unknown> = (_, { routeConfig }) =>
  inject(UnsavedWork).canNavigate(routeConfig);

/** The program that a link calls may be a web page, which would take the portal's place. */
function openBeside(link: HTMLAnchorElement): void {
  const { target } = link;
  link.target = '_blank';
  setTimeout(() => (link.target = target));
}

/** A dialog stands outside the routes: it ends with the page below it. A service outlives its pages. */
function routeOf(
  route: ActivatedRoute | null,
  dialog: DialogHandle | null,
  router: Router,
): Route | null {
  if (route?.routeConfig || !dialog) return route?.routeConfig ?? null;
  let page = router.routerState.root;
  while (page.firstChild) page = page.firstChild;
  return page.routeConfig;
}
