import { Component, effect, ElementRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { NavigationStart, Router, RouterLink } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { isWebAddress } from '../../core/phone/web-address';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';
import { HeaderService } from './header-service';

/** Finds documents, forms and reports from every page. */
@Component({
  selector: 'app-search-box',
  imports: [FormsModule, Icon, RouterLink, WebLink],
  templateUrl: './search-box.html',
  styleUrls: ['../navbar/action.scss', './search-box.scss'],
  host: {
    '(keydown.escape)': 'closeSearchPopover(true)',
    '(click)': 'closeAfterResult($event)',
  },
})
export class SearchBox {
  protected readonly i18 = inject(I18);
  protected readonly headerService = inject(HeaderService);
  protected readonly isWebAddress = isWebAddress;
  protected readonly isOpen = signal(false);

  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');

  constructor() {
    effect(() => this.box()?.nativeElement.focus());
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof NavigationStart) this.closeSearchPopover();
      });
  }

  /** A web address opens beside the portal, without a navigation. */
  protected closeAfterResult({ target }: Event): void {
    if ((target as Element).closest('a')) this.closeSearchPopover();
  }

  protected closeSearchPopover(returnFocus = false): void {
    if (returnFocus && this.isOpen()) this.opener().nativeElement.focus();
    this.isOpen.set(false);
  }
}
