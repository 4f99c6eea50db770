/*
 * Leads through the passcode dialog, whose step decides which request a passcode belongs to. Given
 * a sent passcode it starts at check; otherwise it starts at device, and pair() moves it on to
 * confirm. The requests go through send(), which runs one at a time and gives undefined if there
 * is no answer, so its callers stop there. Success closes the dialog with done, and the wish for
 * another passcode closes it with newCode; a refusal leaves it open with an error.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { filled, type Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import type { PingResponse } from '../../core/session/sign-in-profile';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { emailPattern } from '../../core/ui/field/email-pattern';
import { focusFirst } from '../../core/ui/field/focus-first';
import { exceeded, masked, writeMasked } from '../../core/ui/field/masks';
import { reason } from '../../core/ui/field/reason';
import { Shown } from '../../core/ui/field/shown';
import { SAY, WORDS } from '../../core/ui/words';
import { plainPasscode } from '../shared/passcode';
import { withServiceCenterPhone } from '../shared/service-center';
import type { DeviceKind, MultiFactorRequest, MultiFactorResult } from './multi-factor';
import { getPingFormattedPhoneNumber } from './ping-step';

/**
 * Fills up what an answer lacks, because the callers read these fields unchecked: pingerrorMsg,
 * for one, is searched with includes().
 */
const noReply = {
  /** Of a pairing: "Pending" or "Failed" */
  authenticationStatus: '',
  sessionId: '',
  /** Of a passcode */
  status: '',
  pingerrorMsg: '',
};

/** Pairs a device and confirms it, or checks the passcode sent to a paired one. */
@Component({
  selector: 'app-multi-factor-dialog',
  imports: [DialogFrame, Shown],
  templateUrl: './multi-factor-dialog.html',
})
export class MultiFactorDialog {
  readonly request = input.required<MultiFactorRequest>();
  /** The passcode that was sent to the paired device; without one, a device is paired. */
  readonly sent = input<Sparse<PingResponse>>();

  private readonly backOffice = inject(BackOffice);
  protected readonly i18 = inject(I18);
  protected readonly say = inject(SAY);
  private readonly words = inject(WORDS);
  private readonly dialog = inject<DialogHandle<MultiFactorResult>>(DialogHandle);
  private readonly field = viewChild<ElementRef<HTMLElement>>('field');

  /**
   * Methods may set the step, but a new value of sent puts it back to the start that fits.
   */
  protected readonly step = linkedSignal<'device' | 'confirm' | 'check'>(() =>
    this.sent() ? 'check' : 'device',
  );
  protected readonly kinds: DeviceKind[] = ['Email', 'Mobile Number'];
  protected readonly kind = linkedSignal(() => this.request().kind ?? 'Mobile Number');
  protected readonly deviceValue = linkedSignal(() => this.request().deviceValue ?? '');
  protected readonly phone = computed(() => masked(this.deviceValue(), 'phone'));
  /** Without its end, another number would get the passcode. */
  protected readonly fault = computed(() => {
    const digits = this.kind() === 'Email' ? undefined : exceeded(this.deviceValue(), 'phone');
    const error = { kind: 'digits', digits };
    // With nothing exceeded, digits is undefined or otherwise falsy, and so is the fault;
    // deviceReady relies on that.
    return digits && reason(error, this.words());
  });
  protected readonly passcode = signal('');
  protected readonly otp = computed(() => plainPasscode(this.passcode()));
  protected readonly error = signal('');
  protected readonly sending = signal(false);
  /**
   * Set by pair() and sent back by confirmPairing(), so that the passcode is matched with its own
   * pairing. The next successful pair() overwrites it.
   */
  private pairingSession = '';

  protected readonly deviceReady = computed(() => {
    const value = this.deviceValue().trim();
    return this.kind() === 'Email' ? emailPattern.test(value) : value !== '' && !this.fault();
  });

  /** Where the passcode went, as far as it is known. */
  protected readonly destinations = computed(() => {
    const { mfaEmailVal, mfaPhVal } = this.sent() ?? {};
    // In confirm the passcode went to what was typed here, so that value joins those named by the
    // provider. In the other steps it is false and filtered out.
    const typed = this.step() === 'confirm' && this.deviceValue().trim();
    return [mfaEmailVal, mfaPhVal, typed].filter(Boolean);
  });

  constructor() {
    // Also after a failure: the button rested meanwhile, or is gone with the field.
    afterRenderEffect(() => {
      // These two reads only make the effect depend on the step and the error; the field is read
      // untracked, so its own change doesn't move the focus. A repeated error counts too, since
      // send() empties the signal in between.
      this.step();
      this.error();
      const field = untracked(this.field)?.nativeElement;
      if (field) focusFirst([field]);
    });
  }

  protected chooseKind(kind: string) {
    this.kind.set(kind as DeviceKind);
    this.deviceValue.set('');
  }

  protected typePhone(field: HTMLInputElement, event: Event) {
    writeMasked(field, 'phone', this.phone(), event);
    // Taken from the field after writeMasked has worked on it, not from the raw event.
    this.deviceValue.set(field.value);
  }

  protected async pair() {
    if (!this.deviceReady()) return;
    const reply = await this.send('svUserMfaDeviceEmailPairing', {
      userId: this.request().userId,
      ...this.device(),
    });
    // Pending goes on to confirm and any other answer shows txt_pairing. Without an answer nothing
    // is set here, which keeps the error that send() has shown.
    if (reply?.authenticationStatus === 'Pending') {
      this.pairingSession = reply.sessionId;
      this.step.set('confirm');
    } else if (reply) {
      this.fail('txt_pairing');
    }
  }

  /** The address may have a slip, or the passcode have expired: Confirm sends a new one. */
  protected chooseDevice() {
    this.error.set('');
    this.passcode.set('');
    this.step.set('device');
  }

  protected submitPasscode() {
    // An empty passcode is not sent, so it costs no attempt.
    if (!this.otp()) return undefined;
    return this.step() === 'confirm' ? this.confirmPairing() : this.checkPasscode();
  }

  private async confirmPairing() {
    const { userId, sessionToken, userType } = this.request();
    const reply = await this.send('svUserMfaFinalizePairingOTP', {
      userId,
      otp: this.otp(),
      sessionId: this.pairingSession,
      sessionToken,
      userType,
      ...this.device(),
    });
    if (!reply) return;
    // The status decides first, then the error text is searched for known parts, in this order. An
    // unknown text is shown as it came, and an empty one gives way to txt_wrong.
    const { status, pingerrorMsg } = reply;
    if (status === 'pairing with device or email completed.') this.dialog.close('done');
    else if (pingerrorMsg.includes(wrongPasscode)) this.fail('txt_inc_passcode');
    else if (/exceed\.pass\.retry|Session not valid/.test(pingerrorMsg)) this.fail('txt_expire');
    else if (pingerrorMsg) this.error.set(pingerrorMsg);
    else this.fail('txt_wrong');
  }

  private async checkPasscode() {
    const { userId, sessionToken, reqType } = this.request();
    const reply = await this.send('svUserMfaAuthenticateOTP', {
      userId,
      otp: this.otp(),
      sessionId: this.sent()?.sessionId,
      sessionToken,
      reqType,
    });
    if (!reply) return;
    // The text for a used-up passcode is shown as received, since it tells the user to generate a
    // new one. Unknown texts are replaced by a general message.
    if (reply.status === 'Authorization completed successfully.') this.dialog.close('done');
    else if (reply.pingerrorMsg.includes(wrongPasscode)) this.fail('txt_inc_passcode');
    else if (reply.pingerrorMsg.includes(usedUpPasscode)) this.error.set(reply.pingerrorMsg);
    else this.show(this.i18.comp_login().Constants.MFA_FLOW.GENERIC_OTP_ERROR_MSG);
  }

  /** Only the provider's session of a fresh request takes another passcode. */
  protected sendNewCode() {
    this.dialog.close('newCode');
  }

  private async send(
    key: 'svUserMfaDeviceEmailPairing' | 'svUserMfaFinalizePairingOTP' | 'svUserMfaAuthenticateOTP',
    body: object,
  ) {
    // A second call during a request is dropped and gets undefined, like a failure but with no
    // error shown.
    if (this.sending()) return undefined;
    this.error.set('');
    this.sending.set(true);
    try {
      const reply = await firstValueFrom(this.backOffice.plain<typeof noReply>(key, body));
      return filled(reply, noReply);
    } catch {
      this.fail('txt_wrong');
      return undefined;
    } finally {
      // Runs after success and failure alike; otherwise one failed request would block all later
      // ones.
      this.sending.set(false);
    }
  }

  private device() {
    const value = this.deviceValue().trim();
    // Both keys are sent, the unused one empty. A number such as (555) 123-4567 goes out as
    // +15551234567.
    return this.kind() === 'Email'
      ? { emailAddress: value, mobilePhone: '' }
      : { emailAddress: '', mobilePhone: getPingFormattedPhoneNumber(value) };
  }

  private fail(text: 'txt_pairing' | 'txt_wrong' | 'txt_inc_passcode' | 'txt_expire') {
    this.show(this.i18.comp_login().localizationStrings[text]);
  }

  private show(text: string) {
    this.error.set(withServiceCenterPhone(text));
  }
}

/**
 * Searched for within pingerrorMsg, so other text may surround them, but letter case and
 * punctuation must match exactly.
 */
const wrongPasscode = 'Incorrect password. Please try again.';
const usedUpPasscode = 'Incorrect passcode. Please generate a new one-time passcode.';
