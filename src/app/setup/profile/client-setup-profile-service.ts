/*
 * Talks to the back office about the company's profile and logo. Reading or deleting the logo also
 * writes the session's logo signal, as a side effect of the returned observable, so nothing
 * changes until a caller subscribes. An upload leaves the signal alone, and its caller has to read
 * the logo again. Deletion and upload both reduce their reply to an `Error`, which is empty when
 * nothing was refused.
 */
import { inject, Service } from '@angular/core';
import { map, tap } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { deletionRefusal, isRefused } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { uploadRefusal } from '../../documents/upload/file-upload';

export const noProfile = {
  clientLegalName: '',
  clientDba: '',
  clientFederalId: '',
  clientLegalAddress1: '',
  clientLegalAddress2: '',
  clientCity: '',
  clientState: '',
  clientZip: '',
  clientTelephone: '',
};

/** What it reads and removes of the logo shows at once wherever the logo stands. */
@Service()
export class ClientSetupProfileService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly logo = inject(SvSessionService).navbarClientLogo;

  getClientProfileData() {
    return this.backOffice.envelope<{ clientProfile: (typeof noProfile)[] }>(
      'getSetupClientProfile',
    );
  }

  getClientLOGOData(clientId: string) {
    return this.backOffice
      .form<{ Table: { logoType: string; data: string }[] }>('clientSOAPGetClientLogo', {
        clientId,
      })
      .pipe(
        tap((reply) => {
          // A reply without a table is treated like one with no rows.
          const [logo] = reply.Table ?? [];
          // A type of image/jpeg with the data QUJD becomes "data:image/jpeg;base64,QUJD", and a
          // missing type counts as PNG. Without data, the signal is emptied only if the reply
          // wasn't a refusal; a refused read keeps the logo that is already shown.
          if (logo?.data) this.logo.set(`data:${logo.logoType ?? 'image/png'};base64,${logo.data}`);
          else if (!isRefused(reply)) this.logo.set('');
        }),
      );
  }

  /**
   * The refusal is worked out first, because the signal may be emptied only once the deletion is
   * known to have worked.
   */
  deleteClientLOGOData(clientId: string) {
    return this.backOffice
      .form<{ Success: boolean }>('clientSOAPDeleteClientLogo', { clientId })
      .pipe(
        map((reply) => ({ Error: deletionRefusal(reply) })),
        tap(({ Error }) => !Error && this.logo.set('')),
      );
  }

  /**
   * The file name is sent as a field of its own, taken from the `File`, so the caller decides on
   * it by naming the file.
   */
  uploadClientLogoData(clientId: string, logo: File) {
    const uploadedBy = this.authService.getLoggedInUser();
    const fields = { clientId, fileName: logo.name, uploadedBy, portalType: 'C,E' };
    return this.backOffice
      .upload('clientSOAPUpdClientLogo', fields, logo)
      .pipe(map((reply) => ({ Error: uploadRefusal(reply) })));
  }
}
