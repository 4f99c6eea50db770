import type { Operations } from './operation.ts';
import { signInOperations } from './sign-in/operations.ts';

/** Every area's table of operations; a new area adds its line here. */
export const operations: Operations = {
  ...signInOperations,
};
