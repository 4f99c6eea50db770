/** The channel on which tabs ask each other for unsaved work, and the lock of those that may be asleep. */
export const unsavedWork = 'unsaved-work';

/**
 * Whether another tab holds unsaved work; that of the channel isn't asked. Part of the first load, so apart from
 * `UnsavedWork`, which answers.
 */
export async function isUnsavedElsewhere(
  patience = 500,
  channel = new BroadcastChannel(unsavedWork),
): Promise<boolean> {
  // Not without https.
  const locks = await navigator.locks?.query();
  if (locks?.held?.some(({ name }) => name === unsavedWork)) return true;
  const isUnsaved = await new Promise<boolean>((resolve) => {
    channel.onmessage = ({ data }) => data === 'unsaved' && resolve(true);
    channel.postMessage('ask');
    setTimeout(resolve, patience, false);
  });
  channel.onmessage = null;
  return isUnsaved;
}
