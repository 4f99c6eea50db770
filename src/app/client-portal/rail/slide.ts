import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { readMoney } from '../../core/money/money';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { WebLink } from '../../core/ui/text/web-link';
import type { Advertisement } from '../slide-service';

/** The data address of an advertisement's picture; none when its content isn't Base64. */
export function pictureOf(content: string | null | undefined): string | undefined {
  try {
    return atob(content ?? '');
  } catch {
    return undefined;
  }
}

/** An advertisement: a text over a pale picture, and the way to more. */
@Component({
  selector: 'app-slide',
  imports: [Icon, SafeHtml, TextLinks, WebLink],
  template: `
    @let slide = of();
    @let opacity = readMoney(slide.imgOpacity) || (isPreview() ? 100 : 15);
    @if (picture(); as picture) {
      <img alt="" [src]="picture" [style.opacity]="opacity + '%'" />
    }
    <!-- A preview may lack the name of its link. -->
    @let unnamed = slide.urlDisplayName ? null : slide.url;
    <div class="caption">
      <div appTextLinks [innerHTML]="slide.desc | safeHtml"></div>
      @if (slide.url && slide.urlTarget === '_blank') {
        <a class="btn btn-sm btn-link px-0" [appWebLink]="slide.url" [attr.aria-label]="unnamed"
          >{{ slide.urlDisplayName }} <app-icon name="arrow-right"
        /></a>
      } @else if (slide.url) {
        <button
          type="button"
          class="btn btn-sm btn-link px-0"
          [attr.aria-label]="unnamed"
          (click)="isPreview() || router.navigateByUrl(slide.url)"
        >
          {{ slide.urlDisplayName }} <app-icon name="arrow-right" />
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      overflow: hidden;
      min-height: 145px;
      border: 1px solid var(--bs-border-color);
      border-radius: var(--bs-border-radius);
      background: var(--bs-white);
    }

    img {
      position: absolute;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }

    .caption {
      position: relative;
      padding: 1rem 1rem 2rem;
    }
  `,
})
export class Slide {
  readonly of =
    input.required<
      Pick<Advertisement, 'img' | 'imgOpacity' | 'desc' | 'url' | 'urlTarget' | 'urlDisplayName'>
    >();
  /** Staff look at it outside the portal that its link leads through. */
  readonly isPreview = input(false);

  protected readonly router = inject(Router);
  protected readonly readMoney = readMoney;
  protected readonly picture = computed(() => pictureOf(this.of().img));
}
