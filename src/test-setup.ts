/** For the type of `portalSettings`. */
import type {} from './app/core/settings';

globalThis.portalSettings = { account: 'dev', storagePassphrase: 'a passphrase for tests' };
