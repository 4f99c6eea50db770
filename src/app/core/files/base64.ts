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
