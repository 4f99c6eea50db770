/** Links from outside open only when they lead to a web page. */
export function isWebAddress(address: string | null | undefined): address is string {
  if (!address) return false;
  // Not `URL.parse`, which phones of 2023 don't know.
  try {
    return ['http:', 'https:'].includes(new URL(address, document.baseURI).protocol);
  } catch {
    return false;
  }
}
