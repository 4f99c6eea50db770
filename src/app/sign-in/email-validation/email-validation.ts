/*
 * Asks the back office to send a passcode, then submits the one typed, and closes the dialog with
 * true once it is accepted. Both calls go through send, which lets one run at a time and turns
 * failures into an error text. A timer refreshes the now signal each second; the countdowns are
 * computed from it, and the dialog is dismissed when the passcode has run out.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { bodyOf } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { focusFirst } from '../../core/ui/field/focus-first';
import { countdownText } from '../../core/dates/countdown-text';
import { plainPasscode } from '../shared/passcode';
import { withServiceCenterPhone } from '../shared/service-center';

/**
 * Serves both calls: lockedOut is read after a request for a passcode, lockedOutUpdater after a
 * submission.
 */
interface ValidationReply {
  success: boolean;
  /** No more passcodes may be asked for. */
  lockedOut: boolean;
  /** No more passcodes may be submitted. */
  lockedOutUpdater: boolean;
}

/**
 * In milliseconds: a passcode counts as valid for 30 minutes.
 */
const EMAIL_WARNING_TIMEOUT_INTERVAL = 1_800_000;
/**
 * In milliseconds: 2 minutes must pass before the next request.
 */
const RESEND_EMAIL_VAL_OTP_TIMEOUT_INTERVAL = 120_000;

/** Proves the e-mail address on file with a passcode sent there. Closes with true once it is proven. */
@Component({
  selector: 'app-email-validation',
  imports: [DialogFrame],
  templateUrl: './email-validation.html',
})
export class EmailValidation {
  private readonly backOffice = inject(BackOffice);
  private readonly dialog = inject<DialogHandle<true>>(DialogHandle);
  protected readonly i18 = inject(I18);

  /** Whether a passcode was asked for, so that one can be typed. */
  protected readonly asked = signal(false);
  protected readonly messages = signal<string[]>([]);
  protected readonly error = signal('');
  protected readonly passcode = signal('');
  protected readonly pin = computed(() => plainPasscode(this.passcode()));
  protected readonly sending = signal(false);
  protected readonly requestsLocked = signal(false);
  protected readonly submitLocked = signal(false);

  /**
   * The clock as a signal, so that setting it recomputes both countdowns.
   */
  private readonly now = signal(Date.now());
  /**
   * Zero until a passcode was sent; tick then has nothing to end.
   */
  private readonly validUntil = signal(0);
  private readonly resendFrom = signal(0);
  protected readonly validFor = computed(() => this.countdown(this.validUntil()));
  protected readonly resendIn = computed(() => this.countdown(this.resendFrom()));

  protected readonly contactText = computed(() =>
    withServiceCenterPhone(this.i18.comp_login().Constants.MFA_FLOW.GENERIC_EMAIL_VAL_CONTACT_MSG),
  );
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  constructor() {
    // Runs again when the error changes or the field appears; before that the query gives
    // undefined.
    afterRenderEffect(() => {
      // Also after a failure: the button rested meanwhile.
      this.error();
      const field = this.field()?.nativeElement;
      if (field) focusFirst([field]);
    });
    const timer = setInterval(() => this.tick(), 1000);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }

  /** Sends the first passcode and every later one. */
  protected async requestPasscode() {
    this.submitLocked.set(false);
    this.passcode.set('');
    const reply = await this.send('userEmailValidationGetToken', {});
    // Without a reply the deadlines and locks stay as they were; send has already set the error
    // where the call failed.
    if (!reply) return;
    this.asked.set(true);
    // The last tick may be almost a second old, and both deadlines count from here.
    this.now.set(Date.now());
    // A refusal leaves validUntil alone, so a passcode sent earlier still runs out at its own
    // time.
    if (reply.success) {
      this.messages.set(reply.recordUpdateStatus ?? []);
      this.validUntil.set(this.now() + EMAIL_WARNING_TIMEOUT_INTERVAL);
    }
    this.requestsLocked.set(!!reply.lockedOut);
    // The wait applies after a refusal too. Zero, when locked, leaves no countdown to show.
    this.resendFrom.set(reply.lockedOut ? 0 : this.now() + RESEND_EMAIL_VAL_OTP_TIMEOUT_INTERVAL);
  }

  /**
   * Does nothing without a pin or while submissions are locked. A refusal updates the lock; a
   * failed call leaves it unchanged.
   */
  protected async submitPasscode() {
    const pin = this.pin();
    if (!pin || this.submitLocked()) return;
    const reply = await this.send('userEmailValidationSubmitToken', { pin });
    if (reply?.success) this.dialog.close(true);
    else if (reply) this.submitLocked.set(!!reply.lockedOutUpdater);
  }

  protected leave() {
    this.dialog.dismiss();
  }

  /**
   * Gives undefined when another call is under way or this one throws, but returns a refusal as a
   * reply, so callers can read its locks. The parts of errorMessage are joined without a
   * separator; if that gives nothing, the general text is used.
   */
  private async send(
    key: 'userEmailValidationGetToken' | 'userEmailValidationSubmitToken',
    fields: { pin?: string },
  ) {
    if (this.sending()) return undefined;
    this.error.set('');
    this.sending.set(true);
    const failure = this.i18.comp_login().localizationStrings.txt_wrong;
    try {
      const reply = bodyOf(
        await firstValueFrom(this.backOffice.envelope<ValidationReply>(key, fields)),
      );
      if (!reply.success) this.error.set(reply.errorMessage?.join('') || failure);
      return reply;
    } catch {
      this.error.set(failure);
      return undefined;
    } finally {
      this.sending.set(false);
    }
  }

  private tick() {
    this.now.set(Date.now());
    // Nobody is left to type a passcode that is no longer valid: the half-open session ends.
    if (this.validUntil() && this.now() > this.validUntil()) this.leave();
  }

  /**
   * Includes the last moment: 0 ms left still gives a text, 1 ms past the end gives an empty
   * string. An end of zero is long past, so it gives none either.
   */
  private countdown(end: number): string {
    const { txt_minutes, txt_sec } = this.i18.comp_login().localizationStrings;
    const left = end - this.now();
    return left >= 0 ? countdownText(left, txt_minutes, txt_sec) : '';
  }
}
