import {
  DestroyRef,
  Directive,
  DOCUMENT,
  ElementRef,
  inject,
  input,
  linkedSignal,
} from '@angular/core';

/**
 * Keeps for a part that is still loading the room that it took the last time, so that nothing below it
 * jumps when its content arrives; the first time `--usual-room`, if its styles set that. It loads as long
 * as it shows a loader, or says so itself by `aria-busy`.
 *
 *     <app-adds-carousel appKeepsRoom="carousel" />
 */
@Directive({
  selector: '[appKeepsRoom]',
  host: { class: 'keeps-room', '[style.--room]': 'room()' },
})
export class KeepsRoom {
  /** Tells the part from the others of all pages. */
  readonly name = input.required<string>({ alias: 'appKeepsRoom' });

  private readonly window = inject(DOCUMENT).defaultView!;
  protected readonly room = linkedSignal(() => {
    const [width, height] = sessionStorage.getItem(`ROOM ${this.name()}`)?.split(' ') ?? [];
    return Number(width) === this.window.innerWidth ? `${height}px` : undefined;
  });

  constructor() {
    const part = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = new ResizeObserver(() => {
      // After the sign-out the page is hidden, and nothing more is kept.
      if (!part.getClientRects().length || part.matches(loading)) return;
      const { height } = part.getBoundingClientRect();
      sessionStorage.setItem(`ROOM ${this.name()}`, `${this.window.innerWidth} ${height}`);
      this.room.set(`${height}px`);
    });
    observer.observe(part);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}

/** As in the styles of `portal-frame`. */
const loading = '[aria-busy=true], :has(.telvaro-loader-overlay)';
