import { Directive, ElementRef, inject } from '@angular/core';
import { DialogHandle } from './dialog-handle';

/** Whoever reads a message presses nothing for so many milliseconds. */
export const glance = 500;

/**
 * The text of a message. Whoever types while it opens looks at their paper: the text has the focus then, in place
 * of a button, and again after each sign, so that no blank or Enter that was meant for a field answers it.
 */
@Directive({
  selector: '[appReadFirst]',
  host: {
    tabindex: '-1',
    '[attr.ngbAutofocus]': "dialog.isAmidTyping ? '' : null",
    '(document:keydown)': 'hold($event)',
  },
})
export class ReadFirst {
  private readonly text = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly dialog = inject(DialogHandle);
  private shownAt = performance.now();
  private lastKeyAt = this.shownAt;
  /** The user looks up, and the keys are meant for the message. */
  private isSeen = !this.dialog.isAmidTyping;

  protected hold(event: KeyboardEvent): void {
    const { key, ctrlKey, metaKey, altKey } = event;
    if (!this.text.closest('ngb-modal-window')?.contains(event.target as Node)) return;
    // Who has pressed once more, as the answer was slow, hasn't read it.
    if (!['Enter', ' '].includes(key)) this.shownAt = -Infinity;
    else if (performance.now() - this.shownAt < glance) event.preventDefault();
    const isSign = key.length === 1 && key !== ' ' && !ctrlKey && !metaKey && !altKey;
    if (performance.now() - this.lastKeyAt > glance) this.isSeen = true;
    if (isSign) this.isSeen = false;
    this.lastKeyAt = performance.now();
    if (key === 'Tab' && !this.isSeen) event.preventDefault();
    else if (!isSign) return;
    this.text.focus({ preventScroll: true });
  }
}
