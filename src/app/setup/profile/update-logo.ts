/*
 * Guides a picture from the file chooser through the cropper to the back office. `files` is the
 * root of the state: `picture` is its first entry, and readiness, rotation and zoom start afresh
 * whenever that changes. `upload` crops, redraws the result in the size of a logo, sends it, and
 * closes the dialog if that worked.
 */
import { Component, computed, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { ImageCropperComponent, type ImageTransform } from 'ngx-image-cropper';
import { defer, switchMap } from 'rxjs';
import { saver } from '../../core/back-office/save';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { checkLogo } from '../../core/ui/file-chooser/check-files';
import { FileChooser } from '../../core/ui/file-chooser/file-chooser';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { ClientSetupProfileService } from './client-setup-profile-service';
import { logoFile } from './logo-file';

/** Takes a picture, lets the user crop it, and stores it as the company's logo. */
@Component({
  selector: 'app-update-logo',
  imports: [AlertBox, DialogFrame, FileChooser, ImageCropperComponent, ReplyBox],
  templateUrl: './update-logo.html',
  styleUrl: './update-logo.scss',
})
export class UpdateLogo {
  readonly clientId = input.required<string>();

  private readonly profileService = inject(ClientSetupProfileService);
  protected readonly dialog = inject(DialogHandle);
  protected readonly saving = saver();

  protected readonly checkLogo = checkLogo;
  protected readonly files = signal<readonly File[]>([]);
  protected readonly picture = computed((): File | undefined => this.files()[0]);
  protected readonly isUnreadable = signal(false);

  private readonly cropper = viewChild.required(ImageCropperComponent);
  protected readonly isReady = linkedSignal({ source: this.picture, computation: () => false });
  protected readonly quarterTurns = linkedSignal({ source: this.picture, computation: () => 0 });
  /**
   * Back to the unmoved picture after each new choice and each quarter turn, since a shift that
   * was allowed before may not fit the turned picture. The unit is pixels because `move` limits
   * the shifts by sizes in pixels.
   */
  protected readonly transform = linkedSignal<unknown, ImageTransform>({
    source: () => [this.picture(), this.quarterTurns()],
    computation: () => ({ scale: 1, translateUnit: 'px' }),
  });

  constructor() {
    // Chosen but not yet stored, a picture counts as unsaved work; `chooseAgain` ends that by
    // emptying `files`.
    askBeforeLeaving(() => !!this.picture());
  }

  protected rotate(): void {
    // Stays within 0 to 3: the fourth turn leads back to 0.
    this.quarterTurns.update((turns) => (turns + 1) % 4);
  }

  /** Zooms or shifts the picture, which always fills the frame that it is cropped from. */
  protected move(change: ImageTransform): void {
    const moved = { ...this.transform(), ...change };
    // The layout size, which CSS transforms don't alter, so the zoom still has to be counted in
    // below.
    const { offsetWidth, offsetHeight } = this.cropper().sourceImage.nativeElement as HTMLElement;
    // A zoomed picture sticks out by half of its growth on either side, and it can be shifted that
    // far before a gap shows. At scale 1.5 and a size of 400, `room` is 100, so a shift of 130
    // becomes 100; at scale 1 it is 0 and the picture can't move. A shift that was never set
    // counts as 0.
    const within = (shift = 0, size: number) => {
      const room = ((moved.scale! - 1) * size) / 2;
      return Math.max(-room, Math.min(shift, room));
    };
    // Both shifts are limited again on each change, also on a mere zoom: zooming out shrinks
    // `room`, and an older shift may no longer fit.
    this.transform.set({
      ...moved,
      translateH: within(moved.translateH, offsetWidth),
      translateV: within(moved.translateV, offsetHeight),
    });
  }

  /**
   * Emptying `files` also resets what hangs on `picture`. The flag is set anew each time, so an
   * ordinary new choice clears an earlier complaint.
   */
  protected chooseAgain(isUnreadable = false): void {
    this.saving.clearMessage();
    this.files.set([]);
    this.isUnreadable.set(isUnreadable);
  }

  protected async upload(): Promise<void> {
    const clientId = this.clientId();
    const name = `CL_${clientId}_${this.picture()!.name}`;
    // `defer` puts off cropping and drawing until `send` subscribes, so they are part of the
    // saving and an error in them arrives through the same observable as one of the upload.
    const logo = defer(async () => logoFile((await this.cropper().crop('blob'))!.blob!, name)).pipe(
      switchMap((file) => this.profileService.uploadClientLogoData(clientId, file)),
    );
    // If saving fails, the dialog stays open with the picture and its crop, and the user can try
    // again.
    if (await this.saving.send(logo)) this.dialog.close();
  }
}
