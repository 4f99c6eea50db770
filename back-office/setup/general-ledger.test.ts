/*
 * Tests the general ledger operations from the outside, by sending requests as a client's user and
 * reading the replies. One test walks through the formats of a ledger that exists, the other sets
 * up a first one. Both share one world, so they use different clients to keep their changes apart.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { asking } from '../asking.ts';
import { sampleWorld } from '../sample/sample-world.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });

function ledgerOf(clientId: string) {
  const send = asking(world, clientId);
  return {
    read: async () => (await send('clientSetupGetGLAccSysDetails')).companyGeneralLedgerCodes[0],
    save: (fields: object) => send('clientSetupSetGLAccSysDetails', fields),
    remove: (fields: object) => send('clientSetupDeleteGLAccSysDetails', fields),
  };
}

test('a format is added, changed and deleted by its place and code, never from a stale copy', async () => {
  const { read, save, remove } = ledgerOf('1001');
  const { recordChecksum: stale, earningCodeFormats: formats } = await read();
  const line = (ID: number, earningCode: string, earningCodeFormat = '') => ({
    earningCodeFormats: [{ ID, earningCode, earningCodeFormat }],
  });
  // PTO has no line yet, so it is appended even though place 0 belongs to DEFAULT.
  await save({ recordChecksum: stale, ...line(0, 'PTO', '6130') });
  assert.match((await remove({ recordChecksum: stale, ...line(1, 'OT') })).errorMessage[0], /else/);

  const { recordChecksum } = await read();
  // In turn: the default cannot go, OT is not at place 0, OT already has a line elsewhere, and
  // NONE is no known code.
  const refused = [
    [remove, line(0, 'DEFAULT')],
    [remove, line(0, 'OT')],
    [save, line(0, 'OT', '6111')],
    [save, line(0, 'NONE', '6111')],
  ] as const;
  for (const [send, sent] of refused) {
    assert.ok((await send({ recordChecksum, ...sent })).errorMessage, JSON.stringify(sent));
  }
  await save({ recordChecksum, ...line(1, 'OT', '6111') });
  // The save before this changed the ledger, so its checksum must be read again.
  await remove({ recordChecksum: (await read()).recordChecksum, ...line(2, 'BON') });
  // Compares values by position, so it relies on the order of the fields in each format: code,
  // description, account.
  assert.deepEqual((await read()).earningCodeFormats.map(Object.values), [
    Object.values(formats[0]),
    ['OT', 'Overtime', '6111'],
    ['BONS', 'Bonus', '6155'],
    ['PTO', 'Paid Time Off', '6130'],
  ]);
});

test('a company begins its ledger with the accounting system', async () => {
  const { read, save } = ledgerOf('1004');
  assert.equal(await read(), undefined);
  const first = { recordChecksum: '0', ID: 0, companyOffsetAccount: '1000' };
  assert.ok((await save({ ...first, accountingSystemCode: '' })).errorMessage);
  await save({ ...first, accountingSystemCode: 'QB' });
  assert.deepEqual(
    [(await read()).accountingSystemDescription, (await read()).taxCodeFormats],
    ['QuickBooks', []],
  );
});
