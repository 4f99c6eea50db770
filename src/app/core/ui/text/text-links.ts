import { Directive, inject } from '@angular/core';
import { Helpers } from '../../phone/helpers';
import { isWebAddress } from '../../phone/web-address';

/**
 * For markup from outside: `<div appTextLinks [innerHTML]="body | safeHtml">`. Its links open beside the
 * portal, which would otherwise be gone.
 */
@Directive({
  selector: '[appTextLinks]',
  host: { '(click)': 'open($event)' },
})
export class TextLinks {
  private readonly helpers = inject(Helpers);

  protected open(event: Event): void {
    const address = (event.target as Element).closest('a')?.href;
    if (!isWebAddress(address)) return;
    event.preventDefault();
    this.helpers.browse(address);
  }
}
