import type { Operations } from '../operation.ts';
import { multiFactorOperations } from './multi-factor.ts';
import { selfServiceOperations } from './self-service.ts';
import { sessionOperations } from './session.ts';
import { webAuthOperations } from './web-auth.ts';

export const signInOperations: Operations = {
  ...webAuthOperations,
  ...multiFactorOperations,
  ...selfServiceOperations,
  ...sessionOperations,
};
