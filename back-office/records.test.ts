import assert from 'node:assert/strict';
import { test } from 'node:test';
import { served } from './areas.ts';
import type { Code } from './model.ts';
import { plain } from './operation.ts';
import {
  checksum,
  deleteLine,
  deleteRecord,
  saveLine,
  saveRecord,
  withChecksum,
  type Sent,
} from './records.ts';

test('a record is added once, changed and deleted by its latest copy only', () => {
  const list: Code[] = [{ code: 'A', description: 'Award' }];
  const save = (sent: Sent<Code>) => saveRecord(list, 'code', sent);

  const added = { code: 'B', description: 'Bonus', recordChecksum: '0' };
  save(added);
  assert.deepEqual(list[1], { code: 'B', description: 'Bonus' });
  assert.throws(() => save(added), /already a record "B"/);
  assert.throws(() => save({ code: 'C', description: 'Cup' }), /new record is "0"/);

  const first = withChecksum(list[0]);
  save(first);
  assert.throws(() => save(first), /changed by someone else/, 'even an equal copy counts as one');
  assert.throws(() => deleteRecord(list, 'code', first), /changed by someone else/);
  deleteRecord(list, 'code', withChecksum(list[0]));
  assert.deepEqual(
    list.map(({ code }) => code),
    ['B'],
  );
});

test('the lines of one list share its checksum', () => {
  const lines: { amount: number }[] = [];
  saveLine(lines, '', { amount: 1 }, 0);
  assert.throws(() => saveLine(lines, '', { amount: 1 }, 0), /changed by someone else/);
  const read = checksum(lines);
  saveLine(lines, 1, { amount: 2 }, read);
  assert.throws(() => deleteLine(lines, 1, read), /changed by someone else/);
  assert.throws(() => deleteLine(lines, 2, checksum(lines)), /no such line/);
  assert.deepEqual(lines, [{ amount: 2 }]);
  const last = checksum(lines);
  deleteLine(lines, 1, last);
  assert.deepEqual(lines, []);
  saveLine(lines, '', { amount: 3 }, last);
  assert.throws(() => saveLine(lines, '', { amount: 3 }, last), /changed by someone else/);
});

test('an operation that two areas serve is an error', () => {
  const table = { logoffSession: plain(() => ({})) };
  assert.throws(() => served([table, { ...table }]), /served twice: logoffSession/);
});
