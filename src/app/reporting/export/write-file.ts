/*
 * Turns a job into the bytes of its file. The key that the job holds, `pdf`, `sheet` or `picture`,
 * picks the writer.
 */
import type { PdfDocument, PdfPicture } from './pdf-document';
import { writePdf } from './write-pdf';
import { writePicture } from './write-picture';
import { writeSheet, type Sheet } from './write-sheet';

/** A file to be written, as plain data. */
export type FileJob = { pdf: PdfDocument } | { picture: PdfPicture } | { sheet: Sheet };

export function writeFile(job: FileJob): Promise<ArrayBuffer> {
  if ('pdf' in job) return writePdf(job.pdf);
  return 'sheet' in job ? writeSheet(job.sheet) : writePicture(job.picture);
}
