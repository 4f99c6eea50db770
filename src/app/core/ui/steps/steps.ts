import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IncompleteMark } from './incomplete-mark';

/** How far the user has come in something that takes several steps: `<app-steps [names]="…" [step]="2" />`. */
@Component({
  selector: 'app-steps',
  imports: [IncompleteMark, NgTemplateOutlet, RouterLink],
  template: `
    <ol aria-label="Steps">
      @for (name of names(); track name; let index = $index) {
        <li
          [class.done]="index + 1 < step()"
          [attr.aria-current]="index + 1 === step() ? 'step' : null"
        >
          @if (index + 1 !== step() && links()[index]; as link) {
            <a [routerLink]="link"><ng-container [ngTemplateOutlet]="text" /></a>
          } @else {
            <ng-container [ngTemplateOutlet]="text" />
          }
          <ng-template #text>
            <span>{{ index + 1 }}.&ngsp;</span>
            <span>
              <span class="name">{{ name }}</span>
              @if (marks()[index]) {
                <app-incomplete-mark />
              }
            </span>
          </ng-template>
        </li>
      }
    </ol>
  `,
  styleUrl: './steps.scss',
})
export class Steps {
  readonly names = input.required<readonly string[]>();
  /** Counted from 1. */
  readonly step = input.required<number>();
  /** Addresses of steps that can be opened from here. */
  readonly links = input<readonly (string | undefined)[]>([]);
  /** Steps that lack something carry a red dot. */
  readonly marks = input<readonly boolean[]>([]);
}
