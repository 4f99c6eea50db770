import { Component, effect, inject, input, output } from '@angular/core';
import { Navbar } from '../navbar/navbar';
import { HeaderState } from './header-state';

/** Stands at the top of every page behind the sign-in. */
@Component({
  selector: 'app-header',
  imports: [Navbar],
  template: `<app-navbar [headerType]="headerType()" />`,
  providers: [HeaderState],
})
export class Header {
  /** 0: client portal and onboarding; 2: employee portal and staff. */
  readonly headerType = input<0 | 2>(2);
  /** True while the user enters another company or portal. */
  readonly isLoadingValueToClient = output<boolean>();

  constructor() {
    const { isLoading } = inject(HeaderState);
    effect(() => this.isLoadingValueToClient.emit(isLoading()));
  }
}
