/*
 * Lays out contacts and offices in a dialog, contacts first. It fetches nothing: DashboardContacts
 * passes both lists in when it opens the dialog. A rule separates the lists when both have
 * entries, and the message appears when both are empty.
 */
import { Component, input } from '@angular/core';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { Icon } from '../../core/ui/icon/icon';
import { joined } from '../../core/ui/text/texts';
import type { ServiceContact, ServiceOffice } from '../contact-service';
import { ContactLines } from './contact-lines';

@Component({
  selector: 'app-all-contacts',
  imports: [ContactLines, DialogFrame, Icon, NothingHere],
  template: `
    <app-dialog-frame title="All Contacts">
      @for (contact of contacts(); track $index) {
        <app-contact-lines [contact]="contact" />
      }
      @if (contacts().length && offices().length) {
        <hr />
      } @else if (!contacts().length && !offices().length) {
        <app-nothing-here text="No contacts found." />
      }
      @for (office of offices(); track $index) {
        <address>
          <div class="fw-medium">{{ office.title }}</div>
          <div style="white-space: pre-line">{{ addressOf(office) }}</div>
          @if (office.phone) {
            <div>
              <a title="PHONE" [href]="'tel:' + office.phone"
                ><app-icon name="telephone" /> {{ office.phone }}</a
              >
            </div>
          }
          @if (office.fax) {
            <div title="FAX"><app-icon name="printer" /> {{ office.fax }}</div>
          }
        </address>
      }
    </app-dialog-frame>
  `,
})
export class AllContacts {
  readonly contacts = input.required<readonly ServiceContact[]>();
  readonly offices = input.required<readonly ServiceOffice[]>();

  /**
   * State and zip depend on the city: "Phoenix", "AZ" and "85001" give "Phoenix, AZ, 85001", while
   * a blank city drops the whole line. The parts are separated by newlines, which the template
   * shows as line breaks through its pre-line style.
   */
  protected addressOf({ address1, address2, city, state, zip }: ServiceOffice): string {
    return joined('\n', address1, address2, city && joined(', ', city, state, zip));
  }
}
