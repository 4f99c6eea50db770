import { linkedSignal } from '@angular/core';

/**
 * What a list dialog needs of its reply: the lines, their checksum, and what their form offers. An
 * employee without lines has no checksum: after the last one was deleted, that of the former list goes on.
 */
export function listRecord<Reply extends object, Record extends object>(
  data: () => Reply | undefined,
  read: (reply: Reply) => Record & { recordChecksum: string | undefined },
) {
  type Known = Record & { recordChecksum: string | number };
  return linkedSignal<Reply | undefined, Known | undefined>({
    source: data,
    computation: (reply, previous) => {
      const record = reply && read(reply);
      const recordChecksum = record?.recordChecksum ?? previous?.value?.recordChecksum ?? 0;
      return record && { ...record, recordChecksum };
    },
  });
}
