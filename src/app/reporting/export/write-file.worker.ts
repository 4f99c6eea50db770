/*
 * Writes each posted job in a worker and answers with either `file` or `error`.
 */
import { writeFile, type FileJob } from './write-file';

addEventListener('message', async ({ data }: MessageEvent<FileJob>) => {
  try {
    const file = await writeFile(data);
    // Hands the buffer over without a copy; it can't be used here afterwards.
    postMessage({ file }, { transfer: [file] });
  } catch (error) {
    postMessage({ error: String(error) });
  }
});
