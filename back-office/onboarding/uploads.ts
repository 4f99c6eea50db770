import { upload } from '../documents/operations.ts';
import type { Client } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { keepEach } from '../world.ts';

/** The documents that a new client has attached, each with its page of the wizard. */
const uploads = keepEach((_, _client: Client): { page: string; file: File }[] => []);

export const uploadOperations: Operations = {
  gswSOAPDocumentUpload: upload(({ world, client, input }) => {
    const file = Object.values<unknown>(input).find((value) => value instanceof File);
    if (!file) throw new Refusal('Nothing was sent.');
    if (file.size > 10_000_000) throw new Refusal('The file is too big.');
    uploads(world, client).push({ page: input['gswPageNo'], file });
    return { Success: true };
  }),
};
