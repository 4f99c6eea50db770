/*
 * Lets the user fill in the contacts, where one can be made a copy of the primary decision maker
 * or of the secondary contact. Its working value is the authorizedContacts list of OnboardingForm,
 * and the validation form is built on that same signal. Both change and repeat end in replace,
 * which writes a contact by its type and then refreshes whoever copies the secondary one. What a
 * contact held before it became a copy is kept only in this component.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { applyEach, email, form, required } from '@angular/forms/signals';
import { isFocusLost } from '../../../core/page/free-focus';
import { settings } from '../../../core/settings';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { TextField } from '../../../core/ui/field/text-field';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { WebLink } from '../../../core/ui/text/web-link';
import { choices } from '../../definition';
import { OnboardingForm } from '../../onboarding-form';
import {
  authorizedContacts,
  type Contact,
  type ContactColumn,
} from '../../sections/authorized-contacts';
import { clientDetails } from '../../sections/client-details';
import { phoneNumber } from '../checks';
import {
  isAskedForReview,
  missingContacts,
  neededOfContacts,
  person,
  primaryDecisionMaker,
} from '../getting-started';

type Original = 'Primary' | 'Secondary';

/** Whom we turn to about what. A contact may repeat the primary decision maker or the secondary contact. */
@Component({
  selector: 'app-onboarding-contacts',
  imports: [SelectBox, TextField, WebLink],
  templateUrl: './contacts.html',
  styleUrl: './contacts.scss',
})
export class Contacts {
  private readonly dialog = inject(Dialog);
  private readonly onboarding = inject(OnboardingForm);

  protected readonly person = person;
  protected readonly webAccess = choices('NONE', 'FULL', 'RESTRICTED');
  protected readonly review = [
    { value: 'Y', text: 'YES' },
    { value: 'N', text: 'NO' },
  ];
  protected readonly formUrl = settings.webAuthorizationFormUrl;
  protected readonly isAskedForReview = isAskedForReview;
  protected readonly isLocked = this.onboarding.isSubmitted;

  protected readonly state = this.onboarding.field(authorizedContacts.list)();
  protected readonly contacts = this.state.value;
  /**
   * Built on the contacts signal itself, so the checks see at once what replace writes.
   */
  protected readonly checks = form(this.contacts, (contacts) =>
    applyEach(contacts, (contact) => {
      email(contact.email);
      phoneNumber(contact.phone1);
      phoneNumber(contact.phone2);
      phoneNumber(contact.fax);
      // These columns become required only while isMarked holds for the contact, so empty ones are
      // no error before the list has been touched.
      for (const column of [...neededOfContacts, 'contactWebReview'] as const)
        required(contact[column], { when: ({ valueOf }) => this.isMarked(valueOf(contact)) });
    }),
  );

  /** Whether the last page has named the contact: then all that it lacks is marked. */
  protected isMarked({ contactType }: Contact): boolean {
    // Relies on missingContacts naming a contact by its type, as in "Secondary Contact". If that
    // wording changed, nothing would be marked any more.
    return (
      this.state.touched() && missingContacts(this.contacts()).includes(`${contactType} Contact`)
    );
  }

  /** Whom a contact repeats, and what stood there before. */
  private readonly copies = signal<Partial<Record<string, { of: Original; before: Contact }>>>({});
  protected readonly originals = computed((): { name: Original; isKnown: boolean }[] => [
    { name: 'Primary', isKnown: this.onboarding.isRead(primaryDecisionMaker) },
    { name: 'Secondary', isKnown: true },
  ]);

  protected originalOf({ contactType }: Contact): Original | undefined {
    return this.copies()[contactType]?.of;
  }

  /** A browser that fills in a whole contact changes several columns before it is drawn again. */
  protected change({ contactType }: Contact, column: ContactColumn, value: string): void {
    this.replace({ ...this.contactOf(contactType), [column]: value });
  }

  protected async changeAccess(contact: Contact, access: string): Promise<void> {
    // Stored before the notice opens, so the choice holds however the dialog is closed.
    this.change(contact, 'webAccess', access);
    if (access !== 'RESTRICTED') return;
    // Tab leads on first: the focus comes back to the next field. Who taps elsewhere has left it by now.
    if (!isFocusLost(document)) await new Promise((done) => setTimeout(done));
    await this.dialog.confirm({
      title: 'Notice',
      message:
        'You have selected restricted access for this contact. Please download and complete the Web Authorization Form (link below). Prior to submission you can upload the form.',
      buttons: ['OK'],
      closable: true,
    });
  }

  protected repeat(contact: Contact, of: Original, isTicked: boolean): void {
    const { contactType } = contact;
    // An earlier snapshot wins: whoever goes from Primary straight to Secondary and then unticks
    // gets back what stood there before the first copy.
    const before = this.copies()[contactType]?.before ?? contact;
    // Must come before replace, which overwrites whoever is still noted as a copy of the secondary
    // contact and would undo the values just restored.
    this.copies.update((copies) => ({
      ...copies,
      [contactType]: isTicked ? { of, before } : undefined,
    }));
    const hasReview = this.onboarding.valueOf(clientDetails.payrollReviewGroup) === 'Y';
    if (of === 'Secondary') this.replace(isTicked ? this.secondaryAs(contactType) : before);
    else if (isTicked) {
      const copied = person.map(({ field }) => [
        field,
        this.onboarding.valueOf(clientDetails[field]),
      ]);
      // Starts from the snapshot and not from the current contact, so nothing of a secondary
      // contact copied earlier is left in the other columns.
      this.replace({
        ...before,
        ...(Object.fromEntries(copied) as Partial<Contact>),
        webAccess: 'FULL',
        // Locked from now on, it must not stay open.
        contactWebReview: hasReview ? 'Y' : before.contactWebReview || 'N',
      });
    } else this.replace({ ...before, webAccess: '', contactWebReview: hasReview ? 'Y' : 'N' });
  }

  /**
   * The type is the key of a contact: it must be in the list, and only once, since replace
   * overwrites all contacts of the same type.
   */
  private contactOf(type: string): Contact {
    return this.contacts().find(({ contactType }) => contactType === type)!;
  }

  /**
   * Takes over all but the type, web access and review included. With the type copied too, the
   * list would hold two secondary contacts.
   */
  private secondaryAs(contactType: string): Contact {
    return { ...this.contactOf('Secondary'), contactType };
  }

  /** Who repeats the secondary contact follows it. */
  private replace(changed: Contact): void {
    const put = (contact: Contact) =>
      this.contacts.update((contacts) =>
        contacts.map((other) => (other.contactType === contact.contactType ? contact : other)),
      );
    put(changed);
    // Runs once the change is in the list, so secondaryAs hands on the new values. If the contact
    // changed is itself a copy of the secondary one, its own edit is overwritten here.
    for (const contact of this.contacts()) {
      if (this.originalOf(contact) === 'Secondary') put(this.secondaryAs(contact.contactType));
    }
    // Writing to the value signal doesn't mark the field as changed, so it is done here.
    this.state.markAsDirty();
  }
}
