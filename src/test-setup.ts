globalThis.portalSettings = { account: 'dev', storagePassphrase: 'a passphrase for tests' };
