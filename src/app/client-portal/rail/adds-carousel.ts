import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { NgbCarousel, NgbSlide } from '@ng-bootstrap/ng-bootstrap/carousel';
import { replyTo } from '../../core/back-office/reply';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { WebLink } from '../../core/ui/text/web-link';
import { SlideService } from '../slide-service';

/** What the provider advertises to the users of the portal. */
@Component({
  selector: 'app-adds-carousel',
  imports: [Icon, NgbCarousel, NgbSlide, SafeHtml, WebLink],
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
            <div class="slide">
              @if (svSessionService.getLogoContent(slide.img); as picture) {
                <img alt="" [src]="picture" [style.opacity]="(slide.imgOpacity || 15) + '%'" />
              }
              <div class="caption">
                <div [innerHTML]="slide.desc | safeHtml"></div>
                @if (slide.url && slide.urlTarget === '_blank') {
                  <a class="btn btn-sm btn-link px-0" [appWebLink]="slide.url"
                    >{{ slide.urlDisplayName }} <app-icon name="arrow-right"
                  /></a>
                } @else if (slide.url) {
                  <button
                    type="button"
                    class="btn btn-sm btn-link px-0"
                    (click)="router.navigateByUrl(slide.url)"
                  >
                    {{ slide.urlDisplayName }} <app-icon name="arrow-right" />
                  </button>
                }
              </div>
            </div>
          </ng-template>
        }
      </ngb-carousel>
    }
  `,
  styleUrl: './adds-carousel.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AddsCarousel {
  protected readonly router = inject(Router);
  protected readonly svSessionService = inject(SvSessionService);

  private readonly slideService = inject(SlideService);
  /** Without them the page is no worse: a failure needs no message. */
  private readonly reply = replyTo(
    () => true,
    () => this.slideService.getSlides(),
  );
  protected readonly slides = computed(() => this.reply.data() ?? []);
}
