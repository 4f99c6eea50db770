/*
 * Shows one contact for both DashboardContacts and AllContacts: the name is always rendered, while
 * role and phone each get a line when they aren't empty, so a caller can pass an empty desc to
 * leave the role out.
 */
import { Component, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { Icon } from '../../core/ui/icon/icon';
import type { ServiceContact } from '../contact-service';

@Component({
  selector: 'app-contact-lines',
  imports: [Icon],
  template: `
    <div class="fw-medium">{{ contact().person }}</div>
    @if (contact().desc; as role) {
      <div class="small text-secondary">{{ role }}</div>
    }
    @if (contact().phone; as phone) {
      <a class="small" [title]="texts().txt_phone" [href]="'tel:' + phone"
        ><app-icon name="telephone" /> {{ phone }}</a
      >
    }
  `,
  host: { class: 'd-block mb-3' },
})
export class ContactLines {
  protected readonly texts = inject(I18).comp_cont;

  readonly contact = input.required<ServiceContact>();
}
