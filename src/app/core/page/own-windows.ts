import { DOCUMENT, inject, Service } from '@angular/core';
import { fromEvent, merge } from 'rxjs';
import { AuthService } from '../session/auth-service';

/** Opens windows that show something of the user, such as a printed report. They close with the session. */
@Service()
export class OwnWindows {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly opened = new Set<Window>();
  private readonly addresses = new Set<string>();

  constructor() {
    // A page that is loaded anew knows them no more.
    merge(inject(AuthService).leaving, fromEvent(this.window, 'pagehide')).subscribe(() => {
      for (const opened of this.opened) opened.close();
      this.opened.clear();
      // The browser can open a closed window again, and keeps its file as long as it keeps this page.
      for (const address of this.addresses) URL.revokeObjectURL(address);
      this.addresses.clear();
    });
  }

  /** In the click itself: after a wait the browser would block it, and give none. */
  open(features: Record<string, number>): Window | null {
    const list = Object.entries(features).map(([name, value]) => `${name}=${Math.round(value)}`);
    const opened = this.window.open('', '_blank', list.join());
    if (opened) this.opened.add(opened);
    return opened;
  }

  /** The browser's viewer reads the address again to save or print, so it stays valid until the end. */
  show(opened: Window, file: Blob): void {
    const address = URL.createObjectURL(file);
    this.addresses.add(address);
    opened.location.href = address;
  }
}
