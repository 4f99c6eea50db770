import type { FileJob } from './write-file';

/** Writes the file in a worker, so that the page answers meanwhile however long the report is. */
export async function writeInBackground(job: FileJob): Promise<ArrayBuffer> {
  const worker = new Worker(new URL('./write-file.worker', import.meta.url), { type: 'module' });
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<{ file?: ArrayBuffer; error?: string }>) =>
        data.file ? resolve(data.file) : reject(new Error(data.error));
      // It says nothing when its own file is missing, as after a release.
      worker.onerror = ({ message = 'Module script failed' }) => reject(new Error(message));
      worker.postMessage(job);
    });
  } finally {
    worker.terminate();
  }
}
