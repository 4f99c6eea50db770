/*
 * Shows the links it is given in a dialog and narrows them by title as the user types. A click on
 * one reaches closeFor before the link is opened, because QuickLink emits chosen first.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import { holdsText } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import { QuickLink } from './quick-link';
import type { IWouldLikeLink } from './quick-links-service';

@Component({
  selector: 'app-all-quick-links',
  hostDirectives: [Bilingual],
  imports: [DialogFrame, NothingHere, QuickLink],
  template: `
    <app-dialog-frame [title]="i18.comp_iwlk().title">
      <input
        #filter
        type="search"
        class="form-control mb-3"
        [placeholder]="i18.comp_common().txt_filtr"
        [attr.aria-label]="i18.comp_common().txt_filtr"
        (input)="text.set(filter.value)"
      />
      <div class="row row-cols-1 row-cols-md-2">
        @for (link of found(); track link.IWLTID) {
          <div class="col border-bottom py-2">
            <app-quick-link [link]="link" (chosen)="closeFor(link)" />
          </div>
        } @empty {
          <app-nothing-here class="w-100" [text]="words().txt_no_match" />
        }
      </div>
    </app-dialog-frame>
  `,
})
export class AllQuickLinks {
  private readonly dialog = inject(DialogHandle);
  protected readonly i18 = inject(I18);
  protected readonly words = inject(WORDS);

  /**
   * The opener passes the list as it was at that moment; undefined is accepted and shows the same
   * text as a search without matches.
   */
  readonly links = input.required<readonly IWouldLikeLink[] | undefined>();

  protected readonly text = signal('');
  /**
   * Looks at titles alone, whereas the search in the QuickLinks widget covers descriptions too.
   */
  protected readonly found = computed(() =>
    this.links()?.filter(({ Title }) => holdsText(Title, this.text())),
  );

  /** What opens above the dialog, or beside the portal, leaves it open. */
  protected closeFor({ Route }: IWouldLikeLink): void {
    // A route such as "/client/reports?type=1" changes the page beneath, which the dialog would
    // cover. "CSSupport" or an "https:" address doesn't start with a slash, so the dialog stays.
    if (Route.startsWith('/')) this.dialog.dismiss();
  }
}
