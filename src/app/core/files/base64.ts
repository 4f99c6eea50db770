/** The bytes as JSON can carry them */
export function base64(bytes: Uint8Array): string {
  return btoa(binaryText(bytes));
}

/** A character for each byte */
export function binaryText(bytes: Uint8Array): string {
  let text = '';
  // In slices, since a function takes only so many arguments.
  for (let start = 0; start < bytes.length; start += 0x8000) {
    text += String.fromCharCode(...bytes.subarray(start, start + 0x8000));
  }
  return text;
}

/** The other way round, for a PDF that came as JSON. */
export function pdfOf(base64: string): Blob {
  const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  return new Blob([bytes], { type: 'application/pdf' });
}

/** In place of a file, a call may send why there is none, whatever it is labelled. */
export async function isPdf(file: Blob): Promise<boolean> {
  return (await file.slice(0, 5).text()) === '%PDF-';
}

/**
 * Networks that want a sign-in send their own page in place of any file. Older programs write tables and letters
 * as web pages, too.
 */
export async function isPageInPlaceOf(fileName: string, file: Blob): Promise<boolean> {
  const isPage = /^\s*<(!doctype html|html\b)/i.test(await file.slice(0, 200).text());
  return isPage && !/\.(html?|xls|doc)$/i.test(fileName);
}
