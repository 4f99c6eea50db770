import { computed, Directive, inject, input } from '@angular/core';
import { Helpers } from '../../phone/helpers';
import { Phone } from '../../phone/phone';
import { isWebAddress } from '../../phone/web-address';

/**
 * A link out of the portal: `<a [appWebLink]="item.url">`. It opens beside the portal, in the phone
 * shell too, and leads nowhere when the address isn't one of the web.
 */
@Directive({
  selector: 'a[appWebLink]',
  host: {
    '[attr.href]': 'href()',
    target: '_blank',
    rel: 'noopener',
    '(click)': 'open($event)',
  },
})
export class WebLink {
  readonly appWebLink = input.required<string | null | undefined>();

  private readonly helpers = inject(Helpers);
  private readonly phone = inject(Phone);

  protected readonly href = computed(() => {
    const address = this.appWebLink();
    return isWebAddress(address) ? address : null;
  });

  protected open(event: Event): void {
    const href = this.href();
    if (!this.phone.isNative || !href) return;
    event.preventDefault();
    this.helpers.browse(href);
  }
}
