import { Component, inject, input, Service } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { defaultText } from '../messages/display-alert-message-service';
import { Helpers } from '../phone/helpers';
import { isWebAddress } from '../phone/web-address';
import { Dialog } from '../ui/dialog/dialog';
import { DialogFrame } from '../ui/dialog/dialog-frame';
import { DialogHandle } from '../ui/dialog/dialog-handle';
import { Waiting } from '../ui/dialog/waiting';
import { WORDS } from '../ui/words';

/** Where the partner's page is, or why there is none. */
export interface PartnerAnswer {
  address?: string;
  message?: string;
}

/** Opens pages whose address the back office has to be asked for, one at a time. */
@Service()
export class PartnerSite {
  private readonly dialog = inject(Dialog);
  private readonly helpers = inject(Helpers);
  private readonly waiting = inject(Waiting);
  private readonly words = inject(WORDS);
  private isBusy = false;

  /** Says so when there is no address. `browse` tells whether the page opened. */
  async open(
    answer: Observable<PartnerAnswer>,
    browse = (address: string) => this.helpers.tryToBrowse(address),
  ): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    const asked = firstValueFrom(answer).catch((): PartnerAnswer => ({}));
    const found = await this.waiting.during(asked, this.words().txt_site);
    this.isBusy = false;
    if (!found) return;
    const { address, message } = found;
    if (!isWebAddress(address)) await this.dialog.notice(message || defaultText);
    else if (!(await browse(address))) {
      this.dialog.open(PartnerLink, { size: 'sm', inputs: { browse: () => browse(address) } });
    }
  }
}

/** Many browsers open a page only in answer to a click, and the one that asked for it is long gone. */
@Component({
  selector: 'app-partner-link',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="words().txt_site_found">
      <button type="button" class="btn btn-primary w-100" (click)="open()">
        {{ words().txt_site_open }}
      </button>
      <button dialogFooter type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
        {{ words().txt_can }}
      </button>
    </app-dialog-frame>
  `,
})
export class PartnerLink {
  readonly browse = input.required<() => Promise<boolean>>();

  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);
  protected readonly words = inject(WORDS);

  protected async open(): Promise<void> {
    if (await this.browse()()) this.dialog.close();
    else await this.dialogs.notice(this.words().txt_no_window);
  }
}
