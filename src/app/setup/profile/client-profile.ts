/*
 * Shows the company's legal data to read and lets the user replace or remove its logo. Profile and
 * logo are two replies on the same client id, and each part of the page waits for its own. The
 * picture itself isn't taken from the logo reply: the profile service writes it to a signal of the
 * session, and the page shows that signal. An update therefore ends in a reload of the logo, which
 * brings the new picture into the signal.
 */
import { Component, computed, inject } from '@angular/core';
import { askingSaver } from '../../core/back-office/asking-saver';
import { filled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { joined } from '../../core/ui/text/texts';
import { ClientSetupProfileService, noProfile } from './client-setup-profile-service';

/** What the provider holds of the company, to read, and its logo, to change. */
@Component({
  selector: 'app-setup-client-profile',
  imports: [Loaded, PageHeading, RecordFields, ReplyBox],
  template: `
    <app-page-heading text="General Information" />
    <p>If any changes are needed, please contact your Mirandel Representative.</p>

    <section class="card card-body mb-3">
      <h3 class="h5">Company Logo</h3>
      <app-reply-box [of]="removing.message()" />
      <div class="d-flex flex-wrap align-items-center gap-3" *appLoaded="logo">
        @if (source()) {
          <img alt="Client Logo" height="65" [src]="source()" />
        } @else {
          <span class="tile" aria-hidden="true">{{ profile().clientLegalName.charAt(0) }}</span>
        }
        <div class="d-flex gap-3">
          <button
            type="button"
            class="btn btn-outline-primary"
            [disabled]="removing.isSaving()"
            (click)="update()"
          >
            Update
          </button>
          @if (source()) {
            <button
              type="button"
              class="btn btn-outline-danger"
              [disabled]="removing.isSaving()"
              (click)="remove()"
            >
              Remove
            </button>
          }
        </div>
      </div>
    </section>

    <app-record-fields
      class="card card-body"
      *appLoaded="reply"
      [record]="profile()"
      [fields]="fields"
    />
  `,
  styles: `
    img {
      max-width: 100%;
      object-fit: contain;
    }

    .tile {
      display: grid;
      place-items: center;
      width: 65px;
      height: 65px;
      background: slategray;
      color: white;
      font-size: 2rem;
    }
  `,
})
export class SetupClientProfile {
  private readonly profileService = inject(ClientSetupProfileService);
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);

  /**
   * A missing id comes as null and is turned into undefined, so both replies below get the same
   * value for it.
   */
  private readonly clientId = computed(() => this.authService.getClientID() ?? undefined);
  /**
   * The id is only the source of this reply; the call itself takes no client.
   */
  protected readonly reply = replyTo(this.clientId, () =>
    this.profileService.getClientProfileData(),
  );
  /**
   * Adds an `address` of several lines to the fields of the reply. With 12 Oak St, Suite 4, Dover,
   * DE and 19901, `town` is "Dover, DE 19901" and becomes the third line, below the street and the
   * suite.
   */
  protected readonly profile = computed(() => {
    // Until there is a reply, or when its list is empty, `filled` gets undefined and `noProfile`
    // supplies the texts. The template relies on this when it takes the first letter of the legal
    // name.
    const profile = filled(this.reply.data()?.clientProfile?.[0], noProfile);
    const { clientLegalAddress1, clientLegalAddress2, clientCity, clientState, clientZip } =
      profile;
    const town = joined(', ', clientCity, joined(' ', clientState, clientZip));
    return { ...profile, address: joined('\n', clientLegalAddress1, clientLegalAddress2, town) };
  });
  /**
   * `address` is the composed field from `profile`, not one of the reply; the type follows the
   * computed value, so a misspelt field fails to compile.
   */
  protected readonly fields: RecordField<ReturnType<typeof this.profile>>[] = [
    { label: 'Legal Name', field: 'clientLegalName' },
    { label: 'Doing Business As (DBA)', field: 'clientDba' },
    { label: 'Federal ID', field: 'clientFederalId' },
    { label: 'Legal Address', field: 'address' },
    { label: 'Telephone Number', field: 'clientTelephone' },
  ];

  protected readonly logo = replyTo(this.clientId, (clientId) =>
    this.profileService.getClientLOGOData(clientId),
  );
  /**
   * The session's own signal, not a copy. While it is empty, the template shows a tile with the
   * company's first letter and leaves out the Remove button.
   */
  protected readonly source = inject(SvSessionService).navbarClientLogo;
  protected readonly removing = askingSaver(() => this.logo.reload());

  protected async update(): Promise<void> {
    this.removing.clearMessage();
    // The dialog, with the image cropper that it imports, is loaded on demand and not along with
    // this page.
    const { UpdateLogo } = await import('./update-logo');
    // The id has to be known by now: the button stands in the block that waits for the logo, which
    // is read by that id.
    await this.dialog.open(UpdateLogo, { inputs: { clientId: this.clientId()! } }).result;
    // An upload doesn't touch the signal, so only this read shows the new logo. It also runs when
    // the dialog was closed without an upload, which just reads the same logo again.
    this.logo.reload();
  }

  /**
   * On success the service empties the signal itself, so the picture and this button go without
   * waiting for another read.
   */
  protected remove(): Promise<void> {
    const message = 'Are you sure you want to remove the company logo?';
    return this.removing.ask(
      { title: 'Confirmation', message },
      this.profileService.deleteClientLOGOData(this.clientId()!),
    );
  }
}
