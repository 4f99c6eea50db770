import { LostChange } from '../back-office/fate';

/** Browsers no longer read a file that was saved again or moved since the user chose it. */
export function isReadable(file: File): Promise<boolean> {
  return file
    .slice(0, 1)
    .arrayBuffer()
    .then(
      () => true,
      () => false,
    );
}

/** For what a `saver` sends: tells why such a file can't go out. */
export async function asChosen(file: File): Promise<File> {
  if (await isReadable(file)) return file;
  throw new LostChange(
    'This file has changed since you chose it. Please choose it again.',
    'failed',
  );
}
