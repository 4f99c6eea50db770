import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { focusFirst } from '../../core/ui/field/focus-first';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';
import { PublishedDocuments } from '../../documents/published-documents';
import { HeaderState } from '../header/header-state';
import { HeaderService } from './header-service';

/** Finds documents, forms and reports from every page. */
@Component({
  selector: 'app-search-box',
  imports: [Icon, NothingHere, ReplyBox, RouterLink, WebLink],
  templateUrl: './search-box.html',
  styleUrls: ['../navbar/action.scss', '../navbar/panel.scss', './search-box.scss'],
  host: {
    '(keydown.escape)': 'closeSearchPopover()',
    '(click)': 'closeAfterResult($event)',
  },
})
export class SearchBox {
  protected readonly i18 = inject(I18);
  protected readonly headerService = inject(HeaderService);
  protected readonly documents = inject(PublishedDocuments).lists.MIRANDEL;
  private readonly state = inject(HeaderState);
  protected readonly isEmployee = computed(() => this.state.session().userType === 'E');
  protected readonly isOpen = computed(() => this.state.openPanel() === 'search');
  protected readonly isNothingFound = computed(
    () =>
      !!this.headerService.searchText().trim() &&
      !this.headerService.searchResults().length &&
      !this.documents.isLoading() &&
      this.documents.message()?.type !== 'warning',
  );
  protected readonly isWebAddress = (address: string) => /^https?:/i.test(address);

  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');

  constructor() {
    effect(() => {
      const box = this.box()?.nativeElement;
      if (box) focusFirst([box]);
    });
    // The left rail loads them too, but a narrow screen has none.
    effect(() => {
      if (this.isOpen() && this.headerService.mayFindDocuments()) {
        untracked(() => this.documents.loadOnce());
      }
    });
  }

  protected toggle(): void {
    this.state.openPanel.set(this.isOpen() ? undefined : 'search');
  }

  protected closeSearchPopover(): void {
    if (!this.isOpen()) return;
    this.toggle();
    this.opener().nativeElement.focus();
  }

  /** A web address opens beside the portal, without a navigation. */
  protected closeAfterResult({ target }: Event): void {
    if ((target as Element).closest('.result')) this.closeSearchPopover();
  }
}
