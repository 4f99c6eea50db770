import { Component, computed, inject, input } from '@angular/core';
import { email, form, FormField, required } from '@angular/forms/signals';
import { of } from 'rxjs';
import { asRead, filled } from '../../core/back-office/filled';
import { draftOf } from '../../core/back-office/draft';
import { isSame } from '../../core/back-office/is-same';
import { Sequences } from '../../core/back-office/sequences';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import {
  ClientSetupWorkSiteService,
  noContact,
  worksiteIn,
  type WorksiteContact,
  type WorksiteList,
} from './client-setup-work-site-service';

@Component({
  selector: 'app-edit-contact',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      [title]="contactIndex() ? 'Edit Client Contact' : 'Add Client Contact'"
      [form]="form"
      [record]="worksites()"
      [save]="save"
      [isNew]="!contactIndex()"
    >
      <app-text-field label="Contact Name" [formField]="form.person.contactName" />
      <app-text-field label="Contact Title" [formField]="form.person.contactTitle" />
      <app-text-field label="Contact Phone" type="tel" [formField]="form.person.contactPhone" />
      <app-text-field
        label="Contact Email Address"
        type="email"
        [formField]="form.person.contactEmail"
      />
    </app-form-dialog>
  `,
})
export class EditContact {
  readonly worksites = input.required<WorksiteList>();
  readonly code = input.required<string>();
  /** None when one is added. */
  readonly contactIndex = input<string>();

  private readonly service = inject(ClientSetupWorkSiteService);
  private readonly sequences = inject(Sequences);
  private readonly worksite = computed(() => worksiteIn(this.worksites(), this.code()));
  private readonly contacts = computed(() => this.worksite()?.availableContacts ?? []);
  private readonly contact = computed(() =>
    this.contacts().find(({ contactIndex }) => contactIndex === this.contactIndex()),
  );

  protected readonly form = form(
    draftOf(this.contact, (contact) => ({ person: personIn(contact) })),
    ({ person }) => {
      required(person.contactName);
      // What is stored may look otherwise, and holds up no other change.
      email(person.contactEmail, { when: ({ state }) => state.dirty() });
    },
  );

  /** What waits for "Confirm" in the worksite's own form stays out of it. */
  protected readonly save = () => {
    const [contacts, stored, { person }] = [this.contacts(), this.contact(), this.form().value()];
    const isThere = () => this.contacts().some((contact) => isSame(personIn(contact), person));
    if (!stored && isThere()) return of({ errorMessage: ['This contact is in the list already.'] });
    const change = this.service.setWorkSiteContactsData({
      ...this.worksite()!,
      availableContacts: stored
        ? contacts.map((contact) =>
            contact === stored ? { ...contact, ...asRead(person, contact) } : contact,
          )
        : [...contacts, { contactIndex: '', ...person }],
    });
    return stored ? change : this.sequences.added(change, this.worksites(), isThere);
  };
}

/** What belongs to one person, and is never mixed with what somebody else has entered. */
function personIn(contact: WorksiteContact | undefined) {
  const { contactIndex, ...person } = filled(contact, noContact);
  return person;
}
