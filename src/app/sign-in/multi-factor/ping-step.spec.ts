/*
 * Runs pingStep over a table of answers that shows where letter case counts: the registration text
 * must match exactly, the other texts in any case, and an error message outweighs an active
 * status.
 */
import { pingStep } from './ping-step';

const registered = 'User Registration successful with ping and ready to pair device or email';

it.each([
  [{ status: registered }, 'pair'],
  [{ status: registered.toLowerCase() }, 'refused'],
  [{ status: 'pending_activation', responseInfo: 'No Devices Paired.' }, 'pair'],
  [{ status: 'PENDING_ACTIVATION' }, 'refused'],
  [{ status: 'Active' }, 'check'],
  [{ status: 'ACTIVE', responseInfo: 'skp_mf_prcss' }, 'skip'],
  [{ status: 'ACTIVE', errorMessage: 'Provider unreachable.' }, 'refused'],
  [undefined, 'refused'],
])('answers %j with: %s', (ping, step) => expect(pingStep(ping)).toBe(step));
