/*
 * Checks the limit on page breaks, the arrival of stored sorts before and after a choice, and the
 * locking of the boxes. Each test drives choose() and then reads the state derived from the slots.
 * The builders are made with plain new, since SortBuilder injects nothing.
 */
import { signal } from '@angular/core';
import type { SortDefault } from '../../../core/lookups/client-codes';
import { SortBuilder } from './sort-builder';

const options = ['Division', 'Department', 'Location', 'Shift'].map((text) => ({
  text,
  value: text.slice(0, 3).toUpperCase(),
}));

describe('SortBuilder', () => {
  it('allows three page breaks, and another as soon as one is taken back', () => {
    const builder = new SortBuilder({ options: () => options });
    // Fills slots 0 to 3 of the default six; slots 4 and 5 have no sort, so they can't break a
    // page in any check below.
    options.forEach(({ text }, position) =>
      builder.choose(position, { sort: text, subtotal: true }),
    );
    const allowed = () => builder.slots().map((slot) => builder.canBreakPage(slot));
    expect(allowed()).toEqual([true, true, true, true, false, false]);
    // Told twice, as when a box is set by the screen and by the user.
    for (const position of [0, 1, 2, 2]) builder.choose(position, { pageBreak: true });
    // Three breaks are set: slot 3 is locked, while slots 0 to 2 stay open so that they can be
    // taken back.
    expect(allowed()).toEqual([true, true, true, false, false, false]);
    builder.choose(2, { pageBreak: false });
    expect(allowed()).toEqual([true, true, true, true, false, false]);
  });

  it('begins with the sorts that the client has stored, unless the user was faster', () => {
    const stored = signal<SortDefault[]>([]);
    const make = () => new SortBuilder({ options: () => options, slotCount: 4, stored });
    const [waiting, used] = [make(), make()];
    // Reading here gives the builder a former value, which the stored sorts must still replace as
    // long as nothing was chosen.
    expect(waiting.value()).toEqual([]);
    used.choose(0, { sort: 'Division' });
    stored.set([{ sortNumber: 2, sortField: 'SHIFT', subTotal: true }]);
    expect(waiting.value()).toEqual([{ position: 1, text: 'Shift', value: 'SHI', subtotal: true }]);
    expect(waiting.isTaken('Shift')).toBe(true);
    expect(used.value().map(({ text }) => text)).toEqual(['Division']);
  });

  it('locks the boxes while only totals are asked for', () => {
    const onlyTotals = signal(false);
    const builder = new SortBuilder({ options: () => options, onlyTotals });
    builder.choose(0, { sort: 'Division', subtotal: true, pageBreak: true });
    onlyTotals.set(true);
    // Gives slot 0 its total again as well and removes its page break; slot 2 has no sort and
    // stays without a subtotal.
    builder.choose(1, { sort: 'Shift' });
    const boxes = builder.slots().slice(0, 3);
    expect(boxes.map(({ subtotal }) => subtotal)).toEqual([true, true, false]);
    expect(boxes.some((slot) => slot.pageBreak || builder.canTotal(slot))).toBe(false);
  });
});
