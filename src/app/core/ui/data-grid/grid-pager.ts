import { Component, inject, input, model, output } from '@angular/core';
import { Icon } from '../icon/icon';
import { WORDS } from '../words';

/** Where one is in a list, the way to other pages, and how many rows a page has. */
@Component({
  selector: 'app-grid-pager',
  imports: [Icon],
  template: `
    <nav [attr.aria-label]="words().txt_pages">
      @if (sizes().length) {
        <select
          #list
          class="form-select form-select-sm"
          [attr.aria-label]="words().txt_rows"
          (change)="size.set(+list.value)"
        >
          @for (choice of sizes(); track choice) {
            <option [value]="choice" [selected]="choice === size()">
              {{ isAll(choice) ? words().txt_all : choice }}
            </option>
          }
        </select>
      }
      <span class="where" [attr.aria-live]="isRepeated() ? null : 'polite'">
        {{ words().txt_page }} {{ page() + 1 }} {{ words().txt_of }} {{ pages() }} ({{ count() }}
        {{ count() === 1 ? words().txt_item : words().txt_items }})
      </span>
      <button
        type="button"
        class="btn btn-sm"
        [attr.aria-label]="words().txt_prev"
        [disabled]="page() === 0"
        (click)="turned.emit(page() - 1)"
      >
        <app-icon name="chevron-left" />
      </button>
      <button
        type="button"
        class="btn btn-sm"
        [attr.aria-label]="words().txt_next"
        [disabled]="page() + 1 >= pages()"
        (click)="turned.emit(page() + 1)"
      >
        <app-icon name="chevron-right" />
      </button>
    </nav>
  `,
  styles: `
    nav {
      display: flex;
      align-items: center;
      gap: 0.25rem;
      color: var(--bs-secondary-color);
      font-size: 0.875rem;
    }

    select {
      width: auto;
    }

    .where {
      margin-left: auto;
    }

    .btn:disabled {
      border-color: transparent;
    }
  `,
})
export class GridPager {
  readonly page = input.required<number>();
  readonly pages = input.required<number>();
  readonly count = input.required<number>();
  readonly size = model<number>();
  readonly sizes = input.required<readonly number[]>();
  /** Another one tells the same. */
  readonly isRepeated = input(false);
  readonly turned = output<number>();

  protected readonly words = inject(WORDS);
  protected readonly isAll = (size: number) => size === Infinity;
}
