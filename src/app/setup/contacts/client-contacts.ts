/*
 * Shows a dialog with one section for each entry of contactCodes, whether or not there is a
 * contact for it. Once the contacts are read, the template hands them to sectionsOf, which picks
 * one for each section and has readable split its phone number. The list in fields then decides
 * what is shown of that contact, and in which order.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { isSameText } from '../../core/ui/text/texts';
import {
  contactCodes,
  SetupClientContactsService,
  type ClientContact,
} from './setup-client-contacts-service';

type Contact = Sparse<ClientContact>;

/** The people whom the provider turns to at the company. */
@Component({
  selector: 'app-client-contacts',
  imports: [DialogFrame, Loaded, RecordFields],
  template: `
    <app-dialog-frame title="Client Contacts">
      <!-- Has the focus, so that the arrow keys scroll. -->
      <div class="vstack gap-4" tabindex="0" *appLoaded="contacts; let data">
        @for (section of sectionsOf(data.contacts); track section.name) {
          <section>
            <h2 class="h5">{{ section.name }} Contact</h2>
            @if (section.contact; as contact) {
              <app-record-fields [record]="contact" [fields]="fields" />
            } @else {
              <p class="mb-0 text-secondary">None</p>
            }
          </section>
        }
      </div>
    </app-dialog-frame>
  `,
})
export class ClientContacts {
  private readonly service = inject(SetupClientContactsService);

  protected readonly contacts = replyTo(
    () => true,
    () => this.service.getSetupClientSpaceClientContacts(),
  );
  /**
   * A template reaches only the members of its class, so the function is made one.
   */
  protected readonly sectionsOf = sectionsOf;
  /**
   * Typed by the result of readable, since phone and ext don't exist on a contact as it is read.
   */
  protected readonly fields: RecordField<ReturnType<typeof readable>>[] = [
    { label: 'First Name', field: 'firstName' },
    { label: 'Last Name', field: 'lastName' },
    { label: 'Title', field: 'jobTitle' },
    { label: 'Email Address', field: 'primaryEmail' },
    { label: 'Phone', field: 'phone' },
    { label: 'Ext', field: 'ext' },
    { label: 'Mobile Phone', field: 'mobile' },
    { label: 'Fax', field: 'fax' },
  ];
}

/** Of several contacts for one thing, the last one counts. */
export function sectionsOf(contacts: Contact[] | null | undefined) {
  // The keys keep the order in which contactCodes lists them, and so do the sections.
  return Object.entries(contactCodes).map(([name, code]) => {
    // Undefined when no contact matches or the list itself is missing; the template then shows
    // None.
    const contact = contacts?.findLast(({ contactType }) => isSameText(contactType, code));
    return { name, contact: contact && readable(contact) };
  });
}

function readable(contact: Contact) {
  // "602 555 0100 x:12" gives the phone "602 555 0100" and the extension "12". Without " x:" the
  // whole text is the phone and the extension is empty; a missing number leaves both empty.
  const [phone, ext = ''] = (contact.businessPhone ?? '').split(' x:');
  return { ...contact, phone, ext };
}
