import { Location } from '@angular/common';
import { HttpClient } from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { settings } from '../settings';
import { WORDS } from '../ui/words';
import { Phone } from './phone';
import { isWebAddress } from './web-address';

/** Hides the difference between a browser and the phone shell. */
@Service()
export class Helpers {
  private readonly phone = inject(Phone);
  private readonly http = inject(HttpClient);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly injector = inject(Injector);

  /**
   * Opens a web address beside the portal: in a new tab, or in the phone's in-app browser. Tells when the browser
   * doesn't let it.
   */
  async browse(address: string): Promise<void> {
    if (!isWebAddress(address) || (await this.tryToBrowse(address))) return;
    const text = this.injector.get(WORDS)().txt_no_window;
    this.injector.get(DisplayAlertMessageService).tell({ type: 'warning', text });
  }

  /** Answers whether it opened: many browsers open nothing after a request, so `PartnerSite` asks for a click then. */
  async tryToBrowse(address: string): Promise<boolean> {
    if (!isWebAddress(address)) return false;
    if (!this.phone.isNative) {
      // Not with "noopener", which hides whether the browser let it open.
      const tab = window.open('', '_blank');
      if (!tab) return false;
      tab.opener = null;
      tab.location.href = address;
      return true;
    }
    const url = address.trimStart();
    try {
      await this.phone.openInAppBrowser(url);
    } catch {
      if (settings.documentViewerUrl && url.indexOf('pdf') > 0) {
        const viewer = `${settings.documentViewerUrl}?url=${encodeURIComponent(url)}`;
        window.open(viewer, '_system', 'location=yes,toolbar=yes');
      } else {
        window.open(url, '_blank', 'clearsessioncache=yes,location=yes,toolbar=yes');
      }
    }
    return true;
  }

  DownloadFile(address: string, contentType: string): Observable<Blob> {
    const headers: Record<string, string> = {
      'Content-Type': contentType,
      Accept: contentType,
      'X-Requested-With': this.isAndroid() ? settings.androidAppId : '',
    };
    // A browser names the page itself, and lets no script do it.
    if (this.phone.isNative) {
      headers['Referer'] = this.isAndroid() ? 'http://localhost' : settings.appOrigin;
    }
    return this.http.get(address, { headers, responseType: 'blob' });
  }

  /**
   * Hands a file to the user: a download in a browser; on the phone it is written and opened. Fails
   * when the phone can't, so that the caller can say so.
   */
  async saveFile(fileName: string, content: Blob): Promise<void> {
    if (this.phone.isNative) {
      const [, base64] = (await dataAddress(content)).split(',');
      await this.phone.openDocument(await this.phone.writeDocument(stamped(fileName), base64));
      return;
    }
    const link = document.createElement('a');
    link.download = fileName;
    link.href = URL.createObjectURL(content);
    link.click();
    // The browser reads the file after the click has been handled.
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }

  isIos(): boolean {
    return this.phone.platform === 'ios';
  }

  isAndroid(): boolean {
    return this.phone.platform === 'android';
  }

  /** The phone shell has no history to rely on, so the caller names the route. */
  goToBack(route: string): void {
    if (this.phone.isNative) this.router.navigateByUrl(route);
    else this.location.back();
  }
}

/** A name that no document on the phone has yet. */
function stamped(fileName: string): string {
  const now = new Date();
  const time = [
    now.getMonth(),
    now.getDay(),
    now.getFullYear(),
    now.getHours(),
    now.getMinutes(),
    now.getSeconds(),
  ].join('');
  const name = fileName.replace(/[\\/]/g, '_');
  const dot = name.lastIndexOf('.');
  return dot < 0 ? name + time : `${name.slice(0, dot)}_${time}${name.slice(dot)}`;
}

function dataAddress(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
