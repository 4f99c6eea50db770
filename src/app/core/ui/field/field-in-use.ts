import { DOCUMENT, inject, provideEnvironmentInitializer, Service } from '@angular/core';

/**
 * Knows the field in which the user types. It hears that it is left only once they have gone on elsewhere in the
 * page: who looks into another window is amid an entry, which would else be read, and replaced on the way back.
 */
@Service()
export class FieldInUse {
  private readonly document = inject(DOCUMENT);
  /** It was left for another window, and doesn't know. */
  private field?: HTMLElement;
  /** What was typed there hasn't been told: the browser does that only once. */
  private changed?: HTMLElement;

  constructor() {
    const handlers = {
      change: this.leave,
      blur: this.leave,
      focusout: this.leave,
      focus: this.enter,
      focusin: this.enter,
      keypress: this.press,
    };
    for (const [type, handle] of Object.entries(handlers)) {
      const listen = (event: Event) => event.isTrusted && handle.call(this, event);
      this.document.defaultView!.addEventListener(type, listen, { capture: true });
    }
  }

  /** Also while another window has the focus, or a dialog that has opened since. */
  get(): Element | null {
    return this.field ?? this.document.activeElement;
  }

  private leave(event: Event): void {
    const { type } = event;
    const target = event.target as HTMLElement;
    // Within the page, the focus has gone before the field hears it.
    const isAway = target === this.document.activeElement && !this.document.hasFocus();
    if (isAway && target.matches(':read-write')) {
      event.stopImmediatePropagation();
      this.field = target;
      if (type === 'change') this.changed = target;
      return;
    }
    if (target === this.field) this.field = undefined;
    if (type !== 'change') this.tellChange(target);
    else if (target === this.changed) this.changed = undefined;
  }

  /** The window is back, and then its field. */
  private enter(event: Event): void {
    const { field } = this;
    if (!field) return;
    if (event.target === field) event.stopImmediatePropagation();
    else if (this.document.activeElement !== field) this.end(field);
    // The next time it is entered from the page.
    setTimeout(() => {
      if (this.document.hasFocus()) this.field = undefined;
    });
  }

  private press(event: Event): void {
    if ((event as KeyboardEvent).key === 'Enter') this.tellChange(event.target);
  }

  /** Something else has taken the focus while the window was away: no browser tells that. */
  private end(field: HTMLElement): void {
    this.field = undefined;
    this.tellChange(field);
    field.dispatchEvent(new FocusEvent('blur'));
    field.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
  }

  private tellChange(field: EventTarget | null): void {
    const { changed } = this;
    if (field !== changed) return;
    this.changed = undefined;
    changed?.dispatchEvent(new Event('change', { bubbles: true }));
  }
}

/** From the start, to hear of it before all others. */
export function provideFieldInUse() {
  return provideEnvironmentInitializer(() => inject(FieldInUse));
}
