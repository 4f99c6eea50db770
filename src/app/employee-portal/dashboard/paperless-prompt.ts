import { Component, computed, DestroyRef, effect, inject, input, signal } from '@angular/core';
import { map } from 'rxjs';
import { informationRefuses, replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { userMark } from '../../core/storage/user-mark';
import { Dialog } from '../../core/ui/dialog/dialog';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import { WebLink } from '../../core/ui/text/web-link';
import { Unread } from '../../core/ui/unread';
import { EmployeeDetailsW2Service } from '../../employees/employee-details-w2-service';

/** Asks an employee whose W-2 still comes on paper to do without; not again once they have said no. */
export function offerPaperlessW2(): void {
  const authService = inject(AuthService);
  const dialog = inject(Dialog);
  const isAnswered =
    authService.isStaffActing() ||
    authService.getESW_paperlessW2Prompt_DoNotShowForSession() ||
    refusals(authService).some(({ userId }) => userId === userMark(authService.getLoggedInUser()));
  if (isAnswered) return;

  const election = w2Election();
  const asking = effect(() => {
    const stored = election.data()?.paperlessW2Election?.[0];
    if (!stored) return;
    asking.destroy();
    if (stored.paperlessW2 === false)
      dialog.open(PaperlessPrompt, { size: 'sm', escape: false, inputs: { election } });
  });
}

const refusals = (authService: AuthService) =>
  authService.getESW_paperlessW2Prompt_DoNotShow() ?? [];

function w2Election() {
  const service = inject(EmployeeDetailsW2Service);
  return replyTo(
    () => true,
    () => service.call_PaperlessW2Election({ JSONIN: {} }, 'empCompGetW2Paperless'),
  );
}

@Component({
  selector: 'app-paperless-prompt',
  imports: [DialogFrame, ReplyBox, Unread, WebLink],
  template: `
    <app-dialog-frame [title]="texts().title" [closable]="false">
      <app-reply-box [of]="saving.message()" />
      <div class="form-check">
        <input
          #box
          id="paperlessW2"
          type="checkbox"
          class="form-check-input"
          [checked]="agrees()"
          [disabled]="isResting()"
          (change)="agrees.set(box.checked)"
        />
        <label class="form-check-label" for="paperlessW2">
          {{ texts().txt_consent }}
          <a [appWebLink]="termsUrl">{{ texts().txt_terms }}</a>.
        </label>
      </div>
      <ng-container dialogFooter>
        <button
          appUnread
          type="button"
          class="btn btn-outline-primary"
          [disabled]="isResting() || agrees()"
          (click)="refuse()"
        >
          {{ texts().txt_no }}
        </button>
        <button
          type="button"
          class="btn btn-outline-primary"
          [disabled]="isResting() || agrees()"
          (click)="putOff()"
        >
          {{ texts().txt_later }}
        </button>
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="isResting() || !agrees()"
          (click)="confirm()"
        >
          {{ texts().txt_conf }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class PaperlessPrompt {
  readonly election = input.required<ReturnType<typeof w2Election>>();

  private readonly authService = inject(AuthService);
  private readonly dialog = inject(DialogHandle);
  private readonly service = inject(EmployeeDetailsW2Service);
  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_emp_dashboard().PaperlessW2);

  protected readonly termsUrl = settings.paperlessTermsUrl;
  protected readonly agrees = signal(false);
  /** Another choice may have been saved in the meantime: the next try needs the record as it stands. */
  protected readonly saving = saver(() => this.election().reload());
  protected readonly isResting = computed(
    () => this.saving.isSaving() || this.saving.message()?.outcome === 'saved',
  );
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
  }

  protected refuse(): void {
    const userId = userMark(this.authService.getLoggedInUser());
    this.authService.setESW_paperlessW2Prompt_DoNotShow([
      ...refusals(this.authService),
      { userId, notShow: true },
    ]);
    this.dialog.close();
  }

  protected putOff(): void {
    this.authService.setESW_paperlessW2Prompt_DoNotShowForSession(true);
    this.dialog.close();
  }

  protected async confirm(): Promise<void> {
    const { recordChecksum } = this.election().known()!.paperlessW2Election![0];
    const JSONIN = { paperlessW2Election: { paperlessW2: true, recordChecksum } };
    const saved = await this.saving.send(
      this.service
        .call_PaperlessW2Election({ JSONIN }, 'empCompUpdW2Paperless')
        .pipe(map(informationRefuses)),
    );
    if (saved) this.closing = setTimeout(() => this.refuse(), settings.setTimeSuccessMsg);
    else if (this.saving.message()?.outcome === 'refused') this.election().reload();
  }
}
