import { Component, effect, inject, output } from '@angular/core';
import { Navbar } from '../navbar/navbar';
import { HeaderState } from './header-state';

/** Stands at the top of every page behind the sign-in. */
@Component({
  selector: 'app-header',
  imports: [Navbar],
  template: `<app-navbar />`,
  providers: [HeaderState],
})
export class Header {
  /** True while the user enters another company or portal. */
  readonly isLoadingValueToClient = output<boolean>();

  constructor() {
    const { isLoading } = inject(HeaderState);
    effect(() => this.isLoadingValueToClient.emit(isLoading()));
  }
}
