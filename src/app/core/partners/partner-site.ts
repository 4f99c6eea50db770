import { Component, DestroyRef, inject, input, OnInit, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { AlertBox } from '../messages/alert-box';
import { defaultText } from '../messages/display-alert-message-service';
import { TelvaroLoader } from '../messages/telvaro-loader';
import { Helpers } from '../phone/helpers';
import { Phone } from '../phone/phone';
import { isWebAddress } from '../phone/web-address';
import { Dialog } from '../ui/dialog/dialog';
import { DialogFrame } from '../ui/dialog/dialog-frame';
import { DialogHandle } from '../ui/dialog/dialog-handle';
import { WORDS } from '../ui/words';

/** Where the partner's page is, or why there is none. */
export interface PartnerAnswer {
  address?: string;
  message?: string;
}

/** Waits for the address of a partner's page and opens it; says so when there is none. */
@Component({
  selector: 'app-partner-wait',
  imports: [AlertBox, DialogFrame, TelvaroLoader],
  template: `
    <app-dialog-frame [title]="failure() ? words().txt_notice : words().txt_site">
      @if (failure(); as failure) {
        <app-alert-box type="warning" [text]="failure" />
      } @else if (address(); as address) {
        <button type="button" class="btn btn-primary w-100" (click)="open(address)">
          {{ words().txt_site_open }}
        </button>
      } @else {
        <app-telvaro-loader [isLoading]="true" />
      }
      <button dialogFooter type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
        {{ failure() ? words().txt_cls : words().txt_can }}
      </button>
    </app-dialog-frame>
  `,
})
class PartnerWait implements OnInit {
  readonly answer = input.required<Observable<PartnerAnswer>>();
  readonly browse = input.required<(address: string) => void>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly phone = inject(Phone);
  protected readonly dialog = inject(DialogHandle);
  protected readonly words = inject(WORDS);

  protected readonly address = signal('');
  protected readonly failure = signal('');

  ngOnInit(): void {
    this.answer()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: ({ address, message }) => {
          if (isWebAddress(address)) this.show(address);
          else this.failure.set(message || defaultText);
        },
        error: () => this.failure.set(defaultText),
      });
  }

  private show(address: string): void {
    // When the answer took long, a browser blocks the page unless the user presses something again.
    if (this.phone.isNative || (navigator.userActivation?.isActive ?? true)) this.open(address);
    else this.address.set(address);
  }

  protected open(address: string): void {
    this.dialog.close();
    this.browse()(address);
  }
}

/** Opens the pages of partners whose address the back office has to be asked for. */
@Service()
export class PartnerSite {
  private readonly dialog = inject(Dialog);
  private readonly helpers = inject(Helpers);

  open(
    answer: Observable<PartnerAnswer>,
    browse: (address: string) => void = (address) => this.helpers.browse(address),
  ): void {
    this.dialog.open(PartnerWait, { size: 'sm', inputs: { answer, browse } });
  }
}
