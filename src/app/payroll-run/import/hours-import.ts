import { inject, Service } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { isPastDue, type Roster } from '../run-state/batches';
import { hasVendorHours, importedMeanwhile } from './vendor-import/vendor-question';

/** Opens the imports of the batch list, which load when first used. */
@Service()
export class HoursImport {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);

  /** Resolves when the user is done. */
  async fromFile(): Promise<void> {
    const { FileImport } = await import('./file-import/file-import');
    await this.dialog.open(FileImport, { size: 'lg' }).closed;
  }

  /** The hours that the time vendor holds for a roster still wait for their import. */
  hasVendorHours(roster: Roster): boolean {
    return hasVendorHours(roster, this.vendorId());
  }

  /** Who opens a timesheet in time is offered their import. */
  offersHours(roster: Roster): boolean {
    return this.hasVendorHours(roster) && !isPastDue(roster);
  }

  /**
   * Offers to import them; `latest` reads the roster anew, and gives nothing once its page was left. False
   * when the user began and gave up: it then stays closed.
   */
  async fromVendor(latest: () => Promise<Roster | undefined>): Promise<boolean> {
    const answer = await this.dialog.confirm({
      message: `Do you want to import data from ${this.vendorId()}?\nPlease be aware that importing a timesheet may overwrite existing data in the current batch.`,
    });
    if (answer !== 'Yes') return answer === 'No';
    const { VendorImport } = await import('./vendor-import/vendor-import');
    // The question may have stood there for hours.
    const roster = await latest();
    if (!roster) return false;
    if (roster.vendorImportedFlag) {
      await this.dialog.confirm({ message: importedMeanwhile, buttons: ['Close'] });
      return true;
    }
    const inputs = { selectedRoster: roster };
    return !!(await this.dialog.open<boolean>(VendorImport, { size: 'xxl', inputs }).closed);
  }

  private vendorId(): string {
    return this.authService.getTAVendorDetails()?.[0]?.taVendorId ?? '';
  }
}
