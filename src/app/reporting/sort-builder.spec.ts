/*
 * Checks how SortBuilder limits page breaks and how it takes over stored sorts.
 */
import { SortBuilder } from './sort-builder';

const options = ['Division', 'Department', 'Location', 'Shift'].map((text) => ({
  text,
  value: text.slice(0, 3).toUpperCase(),
}));

describe('SortBuilder', () => {
  it('allows three page breaks, and another as soon as one is taken back', () => {
    const builder = new SortBuilder({ options: () => options });
    options.forEach(({ text }, position) =>
      builder.choose(position, { sort: text, subtotal: true }),
    );
    const allowed = () => builder.slots().map((slot) => builder.canBreakPage(slot));
    // Six slots stand ready where no slotCount is given; the last two hold no sort and so can't
    // break a page.
    expect(allowed()).toEqual([true, true, true, true, false, false]);
    // Told twice, as when a box is set by the screen and by the user.
    for (const position of [0, 1, 2, 2]) builder.choose(position, { pageBreak: true });
    // The fourth sort is refused, while the three that hold a break stay allowed, so that one can
    // be taken back.
    expect(allowed()).toEqual([true, true, true, false, false, false]);
    builder.choose(2, { pageBreak: false });
    expect(allowed()).toEqual([true, true, true, true, false, false]);
  });

  it('begins with the sorts that the client has stored', () => {
    const stored = [{ sortNumber: 2, sortField: 'Shift', subTotal: true }];
    const builder = new SortBuilder({ options: () => options, slotCount: 4, stored: () => stored });
    // Stored numbers count from 1 and positions from 0, so 2 becomes position 1.
    expect(builder.value()).toEqual([{ position: 1, text: 'Shift', value: 'SHI', subtotal: true }]);
    expect(builder.isTaken('Shift')).toBe(true);
  });
});
