/** Links from outside open only when they lead to a web page. */
export function isWebAddress(address: string | null | undefined): address is string {
  if (!address) return false;
  const { protocol } = URL.parse(address, document.baseURI) ?? {};
  return protocol === 'http:' || protocol === 'https:';
}
