/*
 * Chooses between two sources by user type: an employee sees the service center built from
 * settings and texts, a client sees the first two departments of a fetched reply. The same reply
 * feeds the dialog with the complete lists, so opening it takes no further request from here.
 */
import { Component, computed, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ContactService, type ClientContacts, type ServiceContact } from '../contact-service';
import { AllContacts } from './all-contacts';
import { ContactLines } from './contact-lines';

/** Who at the provider helps the client, or the employee. */
@Component({
  selector: 'app-dashboard-contacts',
  imports: [ContactLines, Loaded],
  template: `
    <h2>{{ texts().title }}</h2>
    @if (isEmployee) {
      <app-contact-lines [contact]="serviceCenter()" />
    } @else {
      <ng-container *appLoaded="contacts; let contacts">
        @for (contact of contacts.depts.slice(0, 2); track $index) {
          <app-contact-lines [contact]="contact" />
        }
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          lang="en"
          (click)="openAll(contacts)"
        >
          SEE ALL CONTACTS
        </button>
      </ng-container>
    }
  `,
  styleUrl: '../../core/page/rail-widget.scss',
})
export class DashboardContacts {
  private readonly authService = inject(AuthService);
  private readonly contactService = inject(ContactService);
  private readonly dialog = inject(Dialog);
  protected readonly texts = inject(I18).comp_cont;

  /**
   * Read once when the widget is created; a later change of user type doesn't switch the view.
   */
  protected readonly isEmployee = this.authService.getUserType() === 'E';
  /**
   * Computed, so that the name follows the texts when they change. The empty desc keeps
   * ContactLines from drawing a role.
   */
  protected readonly serviceCenter = computed((): ServiceContact => ({
    person: this.texts().txt_service,
    desc: '',
    phone: settings.serviceCenterPhone,
  }));

  /**
   * For an employee the first function gives undefined instead of false, which stands for nothing
   * to ask; for a client it gives true and the contacts are fetched.
   */
  protected readonly contacts = replyTo(
    () => !this.isEmployee || undefined,
    () => this.contactService.getClientContacts(),
  );

  /**
   * The dialog gets every department, not just the two shown here, and other becomes its offices.
   */
  protected openAll({ depts, other }: ClientContacts): void {
    this.dialog.open(AllContacts, { size: 'sm', inputs: { contacts: depts, offices: other } });
  }
}
