/*
 * Shows projected content cut short, with a button to unfold it, as long as the content is taller
 * than the limit. The height is measured after the first render and at each change of size, so the
 * button comes and goes with the content and the width. The open state is a model, which a parent
 * can bind and set.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { I18 } from '../../i18n/i18';
import { Icon } from '../icon/icon';

/** In pixels: so much shows whole. */
const twoLines = 48;

/** A text that is cut short until the user reads on, when it is long. */
@Component({
  selector: 'app-read-more',
  imports: [Icon],
  template: `
    @let isCut = isLong() && !isOpen();
    <div [class.cut]="isCut" [inert]="isCut">
      <div #text><ng-content /></div>
    </div>
    @if (isLong()) {
      <button
        type="button"
        class="btn btn-link btn-sm px-0"
        [attr.aria-expanded]="isOpen()"
        (click)="isOpen.set(!isOpen())"
      >
        {{ isOpen() ? texts().txt_read_less : texts().txt_read_more }}
        <app-icon [name]="isOpen() ? 'chevron-up' : 'chevron-down'" />
      </button>
    }
  `,
  styles: `
    .cut {
      max-height: 40px;
      overflow: hidden;
      mask-image: linear-gradient(#000 1.5rem, transparent 40px);
    }
  `,
})
export class ReadMore {
  readonly isOpen = model(false);

  protected readonly texts = inject(I18).comp_nav_srch_not;
  private readonly text = viewChild.required<ElementRef<HTMLElement>>('text');
  /**
   * Starts as long, so that a long text doesn't show whole before it is measured.
   */
  protected readonly isLong = signal(true);

  constructor() {
    // Measures the inner element, which keeps its full height. The outer one is 40 pixels high
    // when cut, under the limit of 48, and would undo its own cut.
    const measure = () => this.isLong.set(this.text().nativeElement.offsetHeight > twoLines);
    const observer = new ResizeObserver(measure);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    afterNextRender(() => {
      measure();
      observer.observe(this.text().nativeElement);
    });
  }
}
