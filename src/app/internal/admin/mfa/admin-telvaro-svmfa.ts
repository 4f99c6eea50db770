/*
 * Looks a user up in the back office and at the device provider, and clears the device in both.
 * The page hangs on the name in shown: both readings take it as their question, and without it
 * there are no details. A reset is confirmed first, then sends its deletions one after the other.
 * If it doesn't succeed, both sides are read again, so that a clearing that stopped halfway can be
 * seen and finished.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { isRefused, replyTo } from '../../../core/back-office/reply';
import { saver } from '../../../core/back-office/save';
import { Sequences } from '../../../core/back-office/sequences';
import { Loaded } from '../../../core/messages/loaded';
import { ReplyBox } from '../../../core/messages/reply-box';
import { PageHeading } from '../../../core/page/page-heading';
import { Card } from '../../../core/ui/card/card';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { TextField } from '../../../core/ui/field/text-field';
import {
  noDeviceText,
  UserMFAService,
  type ProviderDevice,
  type UserAccountDetails,
} from './user-mfa-service';

/** Staff look up what a user signs in with beside the password, and clear it. */
@Component({
  selector: 'app-admin-telvaro-svmfa',
  imports: [Card, Loaded, NgTemplateOutlet, PageHeading, ReplyBox, TextField],
  templateUrl: './admin-telvaro-svmfa.html',
})
export class AdminTelvaroSvmfa {
  private readonly dialog = inject(Dialog);
  private readonly sequences = inject(Sequences);
  private readonly userMfa = inject(UserMFAService);

  protected readonly userName = signal('');
  /** The name whose details stand on the page; typing another one takes them away. */
  protected readonly shown = signal<string | undefined>(undefined);

  /**
   * Read apart from the device, so that one side can still be shown when the other has nothing or
   * fails.
   */
  protected readonly account = replyTo(this.shown, (name) =>
    this.userMfa.getUserMFARadivedData(name),
  );
  protected readonly device = replyTo(this.shown, (name) =>
    this.userMfa.getUserMFAPingIdData(name),
  );

  protected readonly accountLines = computed(() =>
    lines(accountLabels, this.account.data()?.userAccountDetails?.[0]),
  );
  protected readonly deviceLines = computed(() =>
    lines(deviceLabels, this.device.data() as ProviderDevice | undefined),
  );

  protected readonly clearing = saver();
  /** The provider cleared the device, the back office didn't: it still has the address. */
  private readonly isHalfCleared = computed(() => {
    const account = this.account.data()?.userAccountDetails?.[0];
    // Takes both signs. If the provider has no device and the back office has neither an email
    // address nor a mobile device, there is nothing left to clear.
    return (
      this.device.message()?.text === noDeviceText &&
      !!(account?.mfaEmailAddress || account?.mfaMobileDevice)
    );
  });
  /**
   * A half-finished clearing counts too, although no device is found then; without it the rest
   * could never be cleared from here.
   */
  protected readonly canReset = computed(
    () => (!!this.device.data() || this.isHalfCleared()) && !this.clearing.isSaving(),
  );

  /**
   * Drops the old details at once, so that they never stand beside another name. Called with an
   * empty text, it clears the page after a reset.
   */
  protected typed(name: string): void {
    this.userName.set(name);
    this.shown.set(undefined);
    this.clearing.clearMessage();
  }

  protected lookUp(): void {
    if (!this.userName()) return;
    this.clearing.clearMessage();
    // Setting a signal to the value that it already has tells nobody, so the same name must be
    // read again by hand. Another name starts its readings through shown.
    if (this.shown() === this.userName()) this.readAgain();
    this.shown.set(this.userName());
  }

  protected async reset(name: string): Promise<void> {
    const answer = await this.dialog.confirm({
      message: `Are you sure you want to reset the MFA device for username ${name}?`,
      buttons: ['Yes', 'No'],
      closable: true,
    });
    // Closing the dialog counts as No. If the clearing fails, the name and its details stay for
    // another try.
    if (answer !== 'Yes' || !(await this.clear(name))) return;
    await this.dialog.confirm({
      message: `MFA device has been cleared for username ${name}`,
      buttons: ['Ok'],
      closable: true,
    });
    this.typed('');
  }

  /** The provider first: it is what the sign-in asks. */
  private async clear(name: string): Promise<boolean> {
    // Kept from before the sending, so that the steps don't change if the readings do.
    const isHalfCleared = this.isHalfCleared();
    const change = this.sequences.of(async (answered) => {
      const provider = this.userMfa.deletePingIdUserMFAPingIdData(name);
      // If the provider has already cleared its side, an empty reply stands for that step and only
      // the back office is asked. Otherwise a refusal by the provider ends the sequence, and the
      // back office keeps its data.
      const reply = isHalfCleared ? {} : await answered(provider);
      return isRefused(reply) ? reply : answered(this.userMfa.deleteUserMFARadivedData(name));
    });
    const isDone = !!(await this.clearing.send(change));
    // Each half may have been cleared by itself.
    if (!isDone) this.readAgain();
    return isDone;
  }

  private readAgain(): void {
    this.account.reload();
    this.device.reload();
  }
}

/**
 * The order of these entries is the order of the lines on the page. The type demands a label for
 * each field, so a new field can't be forgotten.
 */
const accountLabels: Record<keyof UserAccountDetails, string> = {
  userId: 'User ID',
  userName: 'User Name',
  userAccountEmail: 'User Account Email',
  lastPasswordUpdateDate: 'Last Password Updated Date',
  lastPasswordUpdateTime: 'Last Password Updated Time',
  passwordIsExpired: 'Is Password Expired',
  temporaryPasswordIssued: 'Is Temporary Password Issued',
  verifyAccount: 'Verify Account Lock',
  mfaEmailAddress: 'MFA Email Address',
  mfaMobileDevice: 'MFA Mobile Device',
  userMessage: 'User Message',
};
/** What may keep the user from signing in. */
const warnings = ['passwordIsExpired', 'temporaryPasswordIssued', 'verifyAccount', 'userMessage'];

const deviceLabels: Record<keyof ProviderDevice, string> = {
  phoneNumber: 'Phone Number',
  email: 'Email',
  enrollment: 'Enrollment',
};

/**
 * Goes by the labels and not by the row, so a missing value gives a line with an empty text.
 * Without a row there are no lines at all. A line is marked only if its field is among the
 * warnings and has a value: an empty userMessage isn't marked, one with text is.
 */
function lines<Row extends object>(labels: Record<keyof Row & string, string>, row?: Row) {
  if (!row) return [];
  return (Object.entries(labels) as [keyof Row & string, string][]).map(([field, label]) => ({
    label,
    text: String(row[field] ?? ''),
    isWarning: warnings.includes(field) && !!row[field],
  }));
}
