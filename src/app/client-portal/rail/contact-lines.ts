import { Component, input } from '@angular/core';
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
      <a class="small" title="PHONE" [href]="'tel:' + phone"
        ><app-icon name="telephone" /> {{ phone }}</a
      >
    }
  `,
  host: { class: 'd-block mb-3' },
})
export class ContactLines {
  readonly contact = input.required<ServiceContact>();
}
