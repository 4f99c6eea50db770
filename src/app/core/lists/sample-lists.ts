import type { Lists } from './application-lists-interceptor';

/** Sample content is for development only; `sample-lists.dev.ts` takes this file's place there. */
export const sampleLists: Lists = {};
