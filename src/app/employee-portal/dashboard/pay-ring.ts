import { Component, computed, input } from '@angular/core';
import { NgbTooltip } from '@ng-bootstrap/ng-bootstrap/tooltip';
import { formatMoney } from '../../core/money/money';

export interface PayPart {
  type: string;
  val: number;
  colour: string;
}

/** What became of a pay, as a ring around the content. While amounts are hidden, it tells none. */
@Component({
  selector: 'app-pay-ring',
  imports: [NgbTooltip],
  template: `
    <svg viewBox="0 0 100 100" role="img" [attr.aria-label]="label()">
      @for (arc of arcs(); track arc.type) {
        <circle
          cx="50"
          cy="50"
          r="38.75"
          pathLength="100"
          [attr.stroke]="arc.colour"
          [attr.stroke-dasharray]="arc.size + ' 100'"
          [attr.stroke-dashoffset]="-arc.start"
          [ngbTooltip]="tip"
          [tooltipContext]="{ $implicit: arc }"
          [disableTooltip]="!showsAmounts()"
          container="body"
        />
      }
    </svg>
    <ng-template #tip let-arc>
      <span class="d-block">{{ arc.type }}</span>
      <strong>{{ arc.text }}</strong>
    </ng-template>
    <div class="centre"><ng-content /></div>
  `,
  styles: `
    :host {
      display: grid;
      width: 12rem;
      aspect-ratio: 1;
      margin-inline: auto;
    }

    svg,
    .centre {
      grid-area: 1 / 1;
    }

    svg {
      /* It begins at the top. */
      transform: rotate(-90deg);
    }

    circle {
      fill: none;
      stroke-width: 22.5;
      pointer-events: stroke;
    }

    .centre {
      place-self: center;
      text-align: center;
    }
  `,
})
export class PayRing {
  readonly parts = input.required<readonly PayPart[]>();
  readonly showsAmounts = input.required<boolean>();

  protected readonly arcs = computed(() => {
    const sizes = this.parts().map(({ val }) => Math.max(0, val));
    const whole = sum(sizes) || 1;
    return this.parts().map((part, index) => ({
      ...part,
      text: formatMoney(part.val),
      size: (sizes[index] / whole) * 100,
      start: (sum(sizes.slice(0, index)) / whole) * 100,
    }));
  });
  protected readonly label = computed(() =>
    this.arcs()
      .map(({ type, text }) => (this.showsAmounts() ? `${type}: ${text}` : type))
      .join(', '),
  );
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
