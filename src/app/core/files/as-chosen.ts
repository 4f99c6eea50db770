import { LostChange } from '../back-office/fate';

/**
 * The file in memory, so that nothing changes while it is sent; none when it was moved or saved again since the
 * user chose it. Most browsers no longer read such a file: Firefox does, but sends only as much as it held then.
 */
export async function readChosen(file: File): Promise<File | undefined> {
  const bytes = await file.arrayBuffer().catch(() => undefined);
  if (bytes?.byteLength !== file.size) return undefined;
  const { name, type, lastModified } = file;
  return new File([bytes], name, { type, lastModified });
}

/** For what a `saver` sends: tells why such a file can't go out. */
export async function asChosen(file: File): Promise<File> {
  const chosen = await readChosen(file);
  if (chosen) return chosen;
  throw new LostChange(
    'This file has changed since you chose it, or is open in another program. Please close it there, and choose it again.',
    'failed',
  );
}
