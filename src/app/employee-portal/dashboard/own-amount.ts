import { Component, computed, inject, input, type Signal } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { formatMoney } from '../../core/money/money';
import { Icon } from '../../core/ui/icon/icon';
import { MessageService } from '../message-service';

/**
 * For a card with amounts. They are hidden when it opens, and shown or hidden on all cards at once:
 *
 *     protected readonly showsAmounts = sharedAmounts();
 *
 *     <app-card …>
 *       <app-amounts-toggle cardAction />
 *       <app-own-amount [value]="balance()" />
 *     </app-card>
 */
export function sharedAmounts(): Signal<boolean> {
  const { showData } = inject(MessageService);
  showData.set(false);
  return showData.asReadonly();
}

@Component({
  selector: 'app-own-amount',
  template: `
    @if (isOpen() || showsAmounts()) {
      {{ text() }}
    } @else {
      <span aria-hidden="true">•••••</span>
      <span class="visually-hidden">{{ texts().txt_hidden }}</span>
    }
  `,
})
export class OwnAmount {
  /** A text shows as it is. */
  readonly value = input.required<number | string | null | undefined>();
  /** Shows it whatever the user chose. */
  readonly isOpen = input(false);

  protected readonly showsAmounts = inject(MessageService).showData;
  protected readonly texts = inject(I18).comp_pay_sum;
  protected readonly text = computed(() => {
    const value = this.value();
    return typeof value === 'string' ? value : formatMoney(value);
  });
}

@Component({
  selector: 'app-amounts-toggle',
  imports: [Icon],
  template: `
    <button type="button" class="btn btn-sm btn-outline-primary" (click)="toggle()">
      <app-icon [name]="showsAmounts() ? 'eye-slash' : 'eye'" />
      {{ showsAmounts() ? texts().txt_hide : texts().txt_show }}
    </button>
  `,
})
export class AmountsToggle {
  protected readonly showsAmounts = inject(MessageService).showData;
  protected readonly texts = inject(I18).comp_pay_sum;

  protected toggle(): void {
    this.showsAmounts.update((isShown) => !isShown);
  }
}
