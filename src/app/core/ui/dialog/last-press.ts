import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';

/**
 * For a dialog that opens once its file has come: gives nothing when its user has gone on meanwhile, by choosing
 * another such dialog or by leaving the page.
 *
 * ```ts
 * const file = await this.lastPress.waitFor(import('../notes/batch-notes'));
 * if (file) this.dialog.open(file.BatchNotes, { inputs: { batch } });
 * ```
 */
@Service()
export class LastPress {
  private latest?: object;

  constructor() {
    inject(Router).events.subscribe((event) => {
      if (event instanceof NavigationStart) this.latest = undefined;
    });
  }

  async waitFor<File>(file: Promise<File>): Promise<File | undefined> {
    const press = (this.latest = {});
    const loaded = await file;
    return press === this.latest ? loaded : undefined;
  }
}
