/*
 * Asks SlideService for the slides and turns those with something to show into a carousel that
 * moves on every 15 seconds. Until a reply has data, and when no slide is left after filtering,
 * the template renders nothing inside the host, which then carries just the busy attribute.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { NgbCarousel, NgbSlide } from '@ng-bootstrap/ng-bootstrap/carousel';
import { replyTo } from '../../core/back-office/reply';
import { SlideService } from '../slide-service';
import { Slide } from './slide';

/** What the provider advertises to the users of the portal. */
@Component({
  selector: 'app-adds-carousel',
  imports: [NgbCarousel, NgbSlide, Slide],
  template: `
    @if (slides().length) {
      <ngb-carousel
        [interval]="15000"
        [keyboard]="false"
        [showNavigationArrows]="false"
        [showNavigationIndicators]="slides().length > 1"
      >
        @for (slide of slides(); track $index) {
          <ng-template ngbSlide>
            <app-slide [of]="slide" />
          </ng-template>
        }
      </ngb-carousel>
    }
  `,
  styleUrl: './adds-carousel.scss',
  host: { '[attr.aria-busy]': 'reply.isLoading()' },
  encapsulation: ViewEncapsulation.None,
})
export class AddsCarousel {
  private readonly slideService = inject(SlideService);
  /** Without them the page is no worse: a failure needs no message. */
  protected readonly reply = replyTo(
    () => true,
    () => this.slideService.getSlides(),
  );
  /**
   * One of image, text or link is enough to keep a slide. The indicators count this filtered list,
   * so a single remaining slide gets none.
   */
  protected readonly slides = computed(() =>
    (this.reply.data() ?? []).filter(({ img, desc, url }) => img || desc || url),
  );
}
