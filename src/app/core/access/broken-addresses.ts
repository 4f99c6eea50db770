import { DefaultUrlSerializer, type UrlTree } from '@angular/router';

/**
 * A link may be cut off within a letter, or hold a "%" of its own. The router would take it for "/": the
 * sign-in page, where the session ends. Here it stays what it is, each sign as it stands.
 */
export class BrokenAddresses extends DefaultUrlSerializer {
  override parse(url: string): UrlTree {
    try {
      return super.parse(url);
    } catch {
      return super.parse(url.replace(/[%(;]/g, encodeSign));
    }
  }
}

/** The browser's own function leaves some of them as they are. */
function encodeSign(sign: string): string {
  return `%${sign.charCodeAt(0).toString(16)}`;
}
