import { isSignInPage } from '../session/load-page';

/**
 * Links from outside open only when they lead to a web page. Our sign-in page isn't one: it signs the user
 * out, which only a link that goes on from there may do.
 */
export function isWebAddress(address: string | null | undefined): address is string {
  if (!address) return false;
  // Not `URL.parse`, which phones of 2023 don't know.
  try {
    const { protocol, host, pathname, searchParams } = new URL(address, document.baseURI);
    // Also as "http://…", which the site answers with its "https://…".
    const isOurs = host === location.host && isSignInPage(pathname);
    return /^https?:$/.test(protocol) && (!isOurs || searchParams.has('dlnk'));
  } catch {
    return false;
  }
}
