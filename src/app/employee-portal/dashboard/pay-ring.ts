import { Component, computed, input, signal } from '@angular/core';
import { formatMoney } from '../../core/money/money';

interface PayPart {
  type: string;
  val: number | null;
  colour: string;
}

/** What became of a pay, as a ring around the content. While amounts are hidden, it tells none. */
@Component({
  selector: 'app-pay-ring',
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
          (pointerenter)="pointed.set(arc.type)"
          (pointerleave)="pointed.set('')"
        />
      }
    </svg>
    @if (tip(); as arc) {
      <div role="tooltip" [style.left.%]="arc.left" [style.top.%]="arc.top">
        <div class="small">{{ arc.type }}</div>
        <strong>{{ arc.text }}</strong>
      </div>
    }
    <div class="centre"><ng-content /></div>
  `,
  styles: `
    :host {
      display: grid;
      position: relative;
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

    [role='tooltip'] {
      position: absolute;
      z-index: 1;
      padding: 0.25rem 0.5rem;
      border-radius: var(--bs-border-radius);
      background: var(--bs-emphasis-color);
      color: var(--bs-body-bg);
      white-space: nowrap;
      /* The pointer stays on the ring. */
      pointer-events: none;
      transform: translate(-50%, -50%);
    }
  `,
})
export class PayRing {
  readonly parts = input.required<readonly PayPart[]>();
  readonly showsAmounts = input.required<boolean>();

  protected readonly arcs = computed(() => {
    const sizes = this.parts().map(({ val }) => Math.max(0, val ?? 0));
    const whole = sum(sizes) || 1;
    return this.parts().map((part, index) => {
      const start = sum(sizes.slice(0, index)) / whole;
      const size = sizes[index] / whole;
      const middle = (start + size / 2) * 2 * Math.PI;
      return {
        ...part,
        text: formatMoney(part.val),
        start: start * 100,
        size: size * 100,
        // Beside the ring, so that it covers no other part.
        left: 50 + 62 * Math.sin(middle),
        top: 50 - 62 * Math.cos(middle),
      };
    });
  });
  protected readonly pointed = signal('');
  protected readonly tip = computed(() =>
    this.showsAmounts() ? this.arcs().find(({ type }) => type === this.pointed()) : undefined,
  );
  protected readonly label = computed(() =>
    this.arcs()
      .map(({ type, text }) => (this.showsAmounts() ? `${type}: ${text}` : type))
      .join(', '),
  );
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
