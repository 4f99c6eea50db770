import { DOCUMENT, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { AuthService } from '../session/auth-service';

/** Opens windows that show something of the user, such as a printed report. They close with the session. */
@Service()
export class OwnWindows {
  private readonly window = inject(DOCUMENT).defaultView!;
  /** With the address of the file that each shows. */
  private readonly opened = new Map<Window, string>();

  constructor() {
    // A page that is loaded anew knows them no more.
    merge(inject(AuthService).leaving, fromEvent(this.window, 'pagehide'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        for (const opened of this.opened.keys()) {
          opened.close();
          this.drop(opened);
        }
      });
  }

  /** In the click itself: after a wait the browser would block it, and give none. */
  open(features: Record<string, number>): Window | null {
    for (const opened of this.opened.keys()) if (opened.closed) this.drop(opened);
    const list = Object.entries(features).map(([name, value]) => `${name}=${Math.round(value)}`);
    const opened = this.window.open('', '_blank', list.join());
    // The browser inside another program, such as one for mail, has no second window, and gives the page's own.
    if (!opened || opened === this.window) return null;
    this.opened.set(opened, '');
    return opened;
  }

  /** The browser's viewer reads the address again to save or print, so it stays valid while that is open. */
  show(opened: Window, file: Blob): void {
    const address = URL.createObjectURL(file);
    this.opened.set(opened, address);
    opened.location.href = address;
  }

  /** The browser can open a closed window again, and keeps its file as long as the address is valid. */
  private drop(opened: Window): void {
    URL.revokeObjectURL(this.opened.get(opened)!);
    this.opened.delete(opened);
  }
}
