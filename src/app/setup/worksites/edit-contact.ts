import { Component, computed, inject, input } from '@angular/core';
import { email, form, FormField, required } from '@angular/forms/signals';
import { asRead, filled } from '../../core/back-office/filled';
import { draftOf } from '../../core/back-office/draft';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import {
  ClientSetupWorkSiteService,
  noContact,
  worksiteIn,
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
      <app-text-field label="Contact Name" [formField]="form.contactName" />
      <app-text-field label="Contact Title" [formField]="form.contactTitle" />
      <app-text-field label="Contact Phone" type="tel" [formField]="form.contactPhone" />
      <app-text-field label="Contact Email Address" type="email" [formField]="form.contactEmail" />
    </app-form-dialog>
  `,
})
export class EditContact {
  readonly worksites = input.required<WorksiteList>();
  readonly code = input.required<string>();
  /** None when one is added. */
  readonly contactIndex = input<string>();

  private readonly service = inject(ClientSetupWorkSiteService);
  private readonly worksite = computed(() => worksiteIn(this.worksites(), this.code()));
  private readonly contacts = computed(() => this.worksite()?.availableContacts ?? []);
  private readonly contact = computed(() =>
    this.contacts().find(({ contactIndex }) => contactIndex === this.contactIndex()),
  );

  protected readonly form = form(
    draftOf(() => {
      const contact = filled(this.contact(), noContact);
      return {
        contactName: contact.contactName,
        contactTitle: contact.contactTitle,
        contactPhone: contact.contactPhone,
        contactEmail: contact.contactEmail,
      };
    }),
    ({ contactName, contactEmail }) => {
      required(contactName);
      email(contactEmail);
    },
  );

  /** What waits for "Confirm" in the worksite's own form stays out of it. */
  protected readonly save = () => {
    const [stored, changes] = [this.contact(), this.form().value()];
    return this.service.setWorkSiteContactsData({
      ...this.worksite()!,
      availableContacts: stored
        ? this.contacts().map((contact) =>
            contact === stored ? { ...contact, ...asRead(changes, contact) } : contact,
          )
        : [...this.contacts(), { contactIndex: '', ...changes, contactFax: '' }],
    });
  };
}
