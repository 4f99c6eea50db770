import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { I18 } from '../../core/i18n/i18';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { Dialog } from '../../core/ui/dialog/dialog';
import { EmployeeDetailsW2Service } from '../../employees/employee-details-w2-service';

/** Whether the W-2 comes on paper. Employees change it for themselves; client users see it. */
@Component({
  selector: 'app-paperless-w2',
  imports: [GlobalDisplayMessage, Loaded, ReplyBox],
  template: `
    <app-reply-box [of]="saving.message()" />
    @if (!employeeId()) {
      <app-global-display-message />
    }
    <label class="form-check" *appLoaded="election">
      <!-- The box shows what is stored: the click only asks for the other choice. -->
      <input
        type="checkbox"
        class="form-check-input"
        [checked]="isPaperless()"
        [disabled]="!!employeeId() || saving.isSaving() || election.isLoading()"
        (click)="$event.preventDefault(); askToChange()"
      />
      {{ text() }}
    </label>
  `,
})
export class PaperlessW2 {
  /** For client users. */
  readonly employeeId = input<string>();

  private readonly service = inject(EmployeeDetailsW2Service);
  private readonly dialog = inject(Dialog);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly i18 = inject(I18);
  private readonly texts = this.i18.comp_per_detail;

  protected readonly election = replyTo(
    () => ({ employeeId: this.employeeId() }),
    (JSONIN) => this.service.call_PaperlessW2Election({ JSONIN }, 'empCompGetW2Paperless'),
  );
  private readonly stored = computed(() => this.election.data()?.paperlessW2Election?.[0]);
  protected readonly isPaperless = computed(() => !!this.stored()?.paperlessW2);
  protected readonly text = computed(() => {
    const texts = this.texts().address;
    if (this.employeeId()) {
      return this.isPaperless() ? texts.txt_enld_pls_w2 : texts.txt_nt_enld_w2;
    }
    return this.isPaperless() ? texts.txt_enld_un_rol : texts.txt_en_pls_w2;
  });
  protected readonly saving = saver();

  constructor() {
    this.message.resetGlobalMessage();
  }

  protected async askToChange(): Promise<void> {
    const paperlessW2 = !this.isPaperless();
    const texts = this.texts().popup;
    const agree = texts.txt_btn_agree;
    const answer = await this.dialog.confirm({
      title: texts.txt_ack,
      message: (paperlessW2
        ? [texts.txt_ack_msg_pless, texts.txt_ack_msg_addition, texts.txt_ack_msg_option]
        : [texts.txt_ack_msg_pcopy, texts.txt_ack_msg_option]
      ).join('\n\n'),
      buttons: [agree, this.i18.comp_shared().txt_can],
      size: 'md',
      closable: true,
    });
    if (answer !== agree) return;
    const { recordChecksum } = this.stored() ?? { recordChecksum: '' };
    const JSONIN = { paperlessW2Election: { paperlessW2, recordChecksum } };
    const saved = await this.saving.send(
      this.service.call_PaperlessW2Election({ JSONIN }, 'empCompUpdW2Paperless'),
    );
    if (saved) {
      this.saving.clearMessage();
      this.message.showSuccess(saved.text);
    }
    this.election.reload();
  }
}
