import { Component, input } from '@angular/core';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { Icon } from '../../core/ui/icon/icon';
import type { ServiceContact, ServiceOffice } from '../contact-service';
import { ContactLines } from './contact-lines';

@Component({
  selector: 'app-all-contacts',
  imports: [ContactLines, DialogFrame, Icon],
  template: `
    <app-dialog-frame title="All Contacts">
      @for (contact of contacts(); track $index) {
        <app-contact-lines [contact]="contact" />
      }
      @if (contacts().length && offices().length) {
        <hr />
      }
      @for (office of offices(); track $index) {
        <address>
          <div class="fw-medium">{{ office.title }}</div>
          @for (line of [office.address1, office.address2]; track $index) {
            @if (line) {
              <div>{{ line }}</div>
            }
          }
          @if (office.city) {
            <div>{{ office.city }}, {{ office.state }}, {{ office.zip }}</div>
          }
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
}
