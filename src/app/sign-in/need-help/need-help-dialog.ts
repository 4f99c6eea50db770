/*
 * Lets the user choose what was forgotten and opens the forgot dialog for it. The radio buttons
 * write the choice to a signal, which submitForgotWhat() reads when it opens that dialog. Awaiting
 * the second dialog's result keeps this one open underneath; once the result is there, whatever it
 * is, this one closes too.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import type { ForgotWhat } from './forgot-dialog';

/**
 * The submit button stands in the footer, outside the form, and reaches it only through the id
 * need-help. preventDefault keeps the browser from sending the form itself and loading the page
 * again.
 */
@Component({
  selector: 'app-need-help-dialog',
  imports: [DialogFrame, TranslatePipe],
  template: `
    <app-dialog-frame [title]="'Shared.NeedHelp.txt_telvaro' | translate">
      <form id="need-help" (submit)="$event.preventDefault(); submitForgotWhat()">
        <h2 class="h3">{{ 'Shared.NeedHelp.txt_acc_asst' | translate }}</h2>
        <fieldset>
          <legend class="fs-6">{{ 'Shared.NeedHelp.txt_make_sel' | translate }}</legend>
          @for (option of forgotWhatRadioOptions; track option) {
            <div class="form-check">
              <input
                type="radio"
                name="forgot-what"
                class="form-check-input"
                [id]="'forgot-what-' + $index"
                [checked]="option === selectedForgotWhat()"
                (change)="selectedForgotWhat.set(option)"
              />
              <label class="form-check-label" [for]="'forgot-what-' + $index">
                {{ 'Shared.NeedHelp.forgotWhatRadioOptions.' + option | translate }}
              </label>
            </div>
          }
        </fieldset>
      </form>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="handle.dismiss()">
          {{ 'Shared.CommonData.RepeatedText.txt_ft_btn_cls' | translate }}
        </button>
        <button type="submit" form="need-help" class="btn btn-primary">
          {{ 'Shared.CommonData.RepeatedText.txt_ft_btn_sub' | translate }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class NeedHelpDialog {
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly dialog = inject(Dialog);
  protected readonly handle = inject(DialogHandle);

  /**
   * Each value is also the end of a translation key and the input of the forgot dialog, so a
   * change here has to be made there too.
   */
  protected readonly forgotWhatRadioOptions: ForgotWhat[] = ['Forgot Username', 'Forgot Password'];
  /**
   * One option is chosen from the start, so submitting needs no check for a missing choice.
   */
  protected readonly selectedForgotWhat = signal<ForgotWhat>('Forgot Username');

  /** This dialog waits underneath and leaves together with the one that it opens. */
  protected async submitForgotWhat() {
    // Clears an earlier message, so that the next dialog doesn't start with it.
    this.alert.resetGlobalMessage();
    // Loaded only on submit; the import at the top is of a type alone and doesn't pull the module
    // in.
    const { ForgotDialog } = await import('./forgot-dialog');
    await this.dialog.open(ForgotDialog, {
      escape: false,
      inputs: { forgotWhat: this.selectedForgotWhat() },
    }).result;
    this.handle.close();
  }
}
