import { Directive, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Helpers } from '../../phone/helpers';
import { isWebAddress } from '../../phone/web-address';
import { DialogHandle } from '../dialog/dialog-handle';

/**
 * For markup from outside: `<div appTextLinks [innerHTML]="body | safeHtml">`. Its links to pages of the
 * portal navigate; others open beside the portal, which would otherwise be gone, or lead nowhere.
 */
@Directive({
  selector: '[appTextLinks]',
  host: { '(click)': 'open($event)', '(auxclick)': 'open($event)' },
})
export class TextLinks {
  private readonly helpers = inject(Helpers);
  private readonly router = inject(Router);
  private readonly dialog = inject(DialogHandle, { optional: true });

  protected open(event: MouseEvent): void {
    const link = (event.target as Element).closest('a');
    // Phone numbers and e-mail addresses have a program of their own.
    if (!link || !/^https?:$/.test(link.protocol)) return;
    // The middle button and these keys open a tab by themselves.
    const opensTab = event.button > 0 || event.ctrlKey || event.metaKey || event.shiftKey;
    if (opensTab && isWebAddress(link.href)) return;
    event.preventDefault();
    if (link.origin !== location.origin || !/^\/(client|employee)\//.test(link.pathname)) {
      this.helpers.browse(link.href);
      return;
    }
    this.dialog?.dismiss();
    this.router.navigateByUrl(link.pathname + link.search + link.hash);
  }
}
