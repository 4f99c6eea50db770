/*
 * Splits the menu between one line and a dropdown. `fittingIn` gets the line's element and the
 * entries, and its result is the number of entries that stay in the line.
 */
import { Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { I18 } from '../../core/i18n/i18';
import { fittingIn } from '../../core/ui/fitting';
import { HeaderState } from '../header/header-state';

/** The menu in one line; what doesn't fit stands under "More". */
@Component({
  selector: 'app-menu-bar',
  imports: [NgbDropdownModule, RouterLink, RouterLinkActive],
  templateUrl: './menu-bar.html',
  styleUrl: './menu-bar.scss',
})
export class MenuBar {
  protected readonly i18 = inject(I18);
  protected readonly menuOptions = inject(HeaderState).menuOptions;

  private readonly line = viewChild.required<ElementRef<HTMLElement>>('line');
  protected readonly fitting = fittingIn(this.line, this.menuOptions);
  /**
   * Of ten entries with seven fitting, `slice(7)` leaves the last three; when all fit, it is
   * empty.
   */
  protected readonly moreMenuOptions = computed(() => this.menuOptions().slice(this.fitting()));
}
