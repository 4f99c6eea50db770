/** The channel on which tabs ask each other for unsaved work, and the lock of those that may be asleep. */
export const unsavedWork = 'unsaved-work';

/** Whether a tab that nobody uses any more holds unsaved work. */
export async function isUnsavedBehind(): Promise<boolean> {
  // Not without https.
  const locks = await navigator.locks?.query();
  return !!locks?.held?.some(({ name }) => name === unsavedWork);
}

/** Whether another tab holds unsaved work. Part of the first load, so apart from `UnsavedWork`, which answers. */
export async function isUnsavedElsewhere(): Promise<boolean> {
  if (await isUnsavedBehind()) return true;
  const channel = new BroadcastChannel(unsavedWork);
  const isUnsaved = await new Promise<boolean>((resolve) => {
    channel.onmessage = ({ data }) => data === 'unsaved' && resolve(true);
    channel.postMessage('ask');
    setTimeout(resolve, 500, false);
  });
  channel.close();
  return isUnsaved;
}
