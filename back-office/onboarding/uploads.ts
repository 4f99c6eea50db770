import { upload } from '../documents/operations.ts';
import { Refusal, type Operations } from '../operation.ts';

/** The documents that a new client attaches: nobody here reads them. */
export const uploadOperations: Operations = {
  gswSOAPDocumentUpload: upload(({ input }) => {
    const file = Object.values<unknown>(input).find((value) => value instanceof File);
    if (!file) throw new Refusal('Nothing was sent.');
    if (file.size > 10_000_000) throw new Refusal('The file is too big.');
    return { Success: true };
  }),
};
