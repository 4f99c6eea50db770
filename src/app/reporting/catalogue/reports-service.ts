import { inject, Service } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { CLIENT_REPORTS, type ClientReport } from './client-reports';
import { grantedReports } from './granted-reports';

@Service()
export class ReportsService {
  private readonly backOffice = inject(BackOffice);
  private readonly menuAccess = inject(MenuAccess);

  /** The reports that the user's rights open. */
  getReportsList(): ClientReport[] {
    return grantedReports(CLIENT_REPORTS, (moduleCode, subCode) =>
      this.menuAccess.isAllowAccessSecondary(moduleCode, subCode),
    );
  }

  /** Favorites are the menu codes of reports. */
  getClientFavoriteReports() {
    return this.backOffice.envelope<{ favoritesArray: string[] }>('clientGetReportFavorites');
  }

  /** The list takes the place of the stored one. */
  updateClientFavoriteReports(favoritesArray: string[]) {
    return this.backOffice.envelope('clientUpdReportFavorites', { favoritesArray });
  }
}
