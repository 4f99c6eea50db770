/** What a reader sees of markup; nothing in it is loaded or run. */
export function plainText(markup: string | null | undefined): string {
  return new DOMParser().parseFromString(markup ?? '', 'text/html').body.textContent;
}
