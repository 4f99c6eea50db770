import { Component, inject, input } from '@angular/core';
import { WORDS } from '../ui/words';

/** Covers the region of a screen whose data is on its way. */
@Component({
  selector: 'app-telvaro-loader',
  template: `
    @if (isLoading()) {
      <div class="telvaro-loader-overlay" role="status">
        <span class="spinner"></span>
        <span class="visually-hidden">{{ words().txt_load }}</span>
      </div>
    }
  `,
  styles: `
    .telvaro-loader-overlay {
      display: flex;
      justify-content: center;
      padding: var(--loader-space, 90px) 0;
      /* What arrives at once needs no loader. */
      animation: appear 0s 0.2s backwards;
    }
    .spinner {
      width: 35px;
      height: 35px;
      border: 4px solid var(--bs-border-color);
      border-top-color: var(--bs-primary);
      border-radius: 50%;
      animation: turn 1s linear infinite;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
    @keyframes turn {
      to {
        transform: rotate(1turn);
      }
    }
  `,
})
export class TelvaroLoader {
  readonly isLoading = input.required<boolean>();
  protected readonly words = inject(WORDS);
}
