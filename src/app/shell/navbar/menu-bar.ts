import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { I18 } from '../../core/i18n/i18';
import { Icon } from '../../core/ui/icon/icon';
import { HeaderState } from '../header/header-state';

/** The menu in one line; what doesn't fit stands under "More". */
@Component({
  selector: 'app-menu-bar',
  imports: [Icon, NgbDropdownModule, RouterLink, RouterLinkActive],
  templateUrl: './menu-bar.html',
  styleUrl: './menu-bar.scss',
})
export class MenuBar {
  protected readonly i18 = inject(I18);
  protected readonly menuOptions = inject(HeaderState).menuOptions;

  private readonly line = viewChild.required<ElementRef<HTMLElement>>('line');
  protected readonly fitting = signal(Infinity);
  protected readonly moreMenuOptions = computed(() => this.menuOptions().slice(this.fitting()));

  constructor() {
    const observer = new ResizeObserver(() => this.measure());
    afterNextRender(() => observer.observe(this.line().nativeElement));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    afterRenderEffect(() => {
      this.menuOptions();
      this.measure();
    });
  }

  /** What doesn't fit wraps into a second line, which is cut off. */
  private measure(): void {
    const entries = [...this.line().nativeElement.children] as HTMLElement[];
    this.fitting.set(entries.filter(({ offsetTop }) => offsetTop === entries[0].offsetTop).length);
  }
}
