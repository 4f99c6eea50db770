import { Component, effect, ErrorHandler, inject, input, signal } from '@angular/core';
import type { paths as allPaths } from './paths';
import { signInPaths } from './sign-in-paths';

export type IconName = keyof typeof allPaths;

/** The pictures grow with the portal, so they arrive when the first page shows one of them. */
const paths = signal<Partial<typeof allPaths>>(signInPaths);
let loading: Promise<void> | undefined;

const load = () => import('./paths').then((file) => paths.set(file.paths));

/** Asks twice before the user hears that the file is missing; the next picture asks again. */
function loadAll(errorHandler: ErrorHandler): void {
  loading ??= load()
    .catch(() => new Promise((wait) => setTimeout(wait, 500)).then(load))
    .catch((error) => {
      loading = undefined;
      errorHandler.handleError(error);
    });
}

/** A picture in the size and colour of the text around it. It says nothing to a screen reader. */
@Component({
  selector: 'app-icon',
  template: `
    <svg viewBox="0 0 16 16" width="1em" height="1em" fill="currentColor" aria-hidden="true">
      @for (path of paths()[name()]; track path) {
        <path [attr.d]="path" />
      }
    </svg>
  `,
  styles: `
    svg {
      vertical-align: -0.125em;
    }
  `,
})
export class Icon {
  readonly name = input.required<IconName>();

  protected readonly paths = paths;

  constructor() {
    const errorHandler = inject(ErrorHandler);
    effect(() => this.name() in signInPaths || loadAll(errorHandler));
  }
}
