/*
 * Shows whether an employee gets the W-2 without paper and lets employees switch it. The stored
 * election is read first, and the checkbox and its text derive from it alone. A click asks for
 * agreement, sends the opposite choice and reads the election again, so the box moves when the
 * stored value does. With an `employeeId` the box is disabled and nothing can be changed.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { replyTo, withoutInformation } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { I18 } from '../../core/i18n/i18';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { EmployeeDetailsW2Service } from '../../employees/employee-details-w2-service';
import { paperlessQuestion, paperlessText } from '../../employees/paperless-w2';

/** Whether the W-2 comes on paper. Employees change it for themselves; client users see it. */
@Component({
  selector: 'app-paperless-w2',
  imports: [GlobalDisplayMessage, Loaded, ReplyBox, TranslatePipe],
  template: `
    <app-reply-box [of]="saving.message()" />
    @if (!employeeId()) {
      <app-global-display-message />
    }
    <ng-container *appLoaded="election">
      <label class="form-check">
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
      @if (!employeeId() && !isPaperless()) {
        <p class="small text-body-secondary mt-2 mb-0">
          {{ 'SharedCE.TaxStatements.txt_registration' | translate: registrationYears }}
        </p>
      }
    </ng-container>
  `,
})
export class PaperlessW2 {
  /** For client users. */
  readonly employeeId = input<string>();

  private readonly service = inject(EmployeeDetailsW2Service);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly i18 = inject(I18);
  private readonly hasAgreed = paperlessQuestion();

  protected readonly election = replyTo(
    () => ({ employeeId: this.employeeId() }),
    (JSONIN) =>
      this.service
        .call_PaperlessW2Election({ JSONIN }, 'empCompGetW2Paperless')
        // Who has never chosen may do so here.
        .pipe(map(withoutInformation)),
  );
  /**
   * The reply holds a list, of which the first entry counts. If there is none, this is undefined
   * and the box is unchecked.
   */
  private readonly stored = computed(() => this.election.data()?.paperlessW2Election?.[0]);
  protected readonly isPaperless = computed(() => !!this.stored()?.paperlessW2);
  protected readonly text = computed(() =>
    paperlessText(this.i18, this.isPaperless(), { isClient: !!this.employeeId() }),
  );
  /** The W-2s sent early in a year are those of the year before. */
  protected readonly registrationYears = registrationYears(new Date());
  protected readonly saving = saver(undefined, { isTyped: false });

  /**
   * The message service is shared, so a message from elsewhere would otherwise still stand above
   * the checkbox when this component opens.
   */
  constructor() {
    this.message.resetGlobalMessage();
  }

  protected async askToChange(): Promise<void> {
    // The wanted choice is fixed before the question is asked, so what the user agrees to is also
    // what is sent.
    const paperlessW2 = !this.isPaperless();
    if (!(await this.hasAgreed(paperlessW2))) return;
    // An employee who has never chosen has no stored entry, and taking the checksum from undefined
    // would throw; the fallback prevents that.
    const { recordChecksum } = this.stored() ?? { recordChecksum: '' };
    const JSONIN = { paperlessW2Election: { paperlessW2, recordChecksum } };
    const saved = await this.saving.send(
      this.service.call_PaperlessW2Election({ JSONIN }, 'empCompUpdW2Paperless'),
    );
    // Success is reported through the global message, so the saver's own box is emptied to keep
    // the result from showing in two places.
    if (saved) {
      this.saving.clearMessage();
      this.message.showSaved(saved);
    }
    // Runs after a failed save as well: the next attempt then starts from the checksum and the
    // choice that are stored now. Only a refusal of the question skips it.
    this.election.reload();
  }
}

/**
 * `getMonth()` is 0 in January, and only then is a year taken off. January 2026 gives 2025 and
 * 2026, while February 2026 already gives 2026 and 2027.
 */
function registrationYears(today: Date) {
  const w2YearVal = today.getFullYear() - (today.getMonth() ? 0 : 1);
  return { w2YearVal, newYearVal: w2YearVal + 1 };
}
