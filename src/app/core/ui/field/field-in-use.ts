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
  /** The browser tells a change only once. */
  private isChanged = false;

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
    const { type, target } = event;
    // Within the page, the focus has gone before the field hears it.
    const isAway = target === this.document.activeElement && !this.document.hasFocus();
    if (isAway && (target as HTMLElement).matches(':read-write')) {
      event.stopImmediatePropagation();
      this.field = target as HTMLElement;
      this.isChanged ||= type === 'change';
    } else if (target === this.field) {
      if (type === 'change') this.isChanged = false;
      else this.tellChange();
      if (type === 'focusout') this.field = undefined;
    }
  }

  private enter(event: Event): void {
    if (!this.field) return;
    if (event.target === this.field) event.stopImmediatePropagation();
    else if (this.document.activeElement !== this.field) this.end(this.field);
  }

  private press(event: Event): void {
    if (event.target === this.field && (event as KeyboardEvent).key === 'Enter') this.tellChange();
  }

  /** Something else has taken the focus while the window was away: no browser tells that. */
  private end(field: HTMLElement): void {
    this.tellChange();
    this.field = undefined;
    field.dispatchEvent(new FocusEvent('blur'));
    field.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
  }

  private tellChange(): void {
    if (!this.isChanged) return;
    this.isChanged = false;
    this.field?.dispatchEvent(new Event('change', { bubbles: true }));
  }
}

/** From the start, to hear of it before all others. */
export function provideFieldInUse() {
  return provideEnvironmentInitializer(() => inject(FieldInUse));
}
