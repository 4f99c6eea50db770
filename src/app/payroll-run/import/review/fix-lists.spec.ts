/*
 * Checks which values FixLists offers, and in what order, with a stub in place of the user's
 * rights. One test follows codes from a reply through creation to later replies, the other the
 * days of pay periods.
 */
import type { MenuAccess } from '../../../core/access/menu-access';
import { FixLists, type FixListName } from './fix-lists';

describe('FixLists', () => {
  // The stub looks only at the right and ignores the first argument.
  const withRights = (...rights: string[]) =>
    ({ isAllowAccessSecondary: (_, right) => rights.includes(right) }) as MenuAccess;
  const values = (
    lists: ReadonlyMap<FixListName, readonly { value: string }[]>,
    name: FixListName,
  ) => lists.get(name)!.map(({ value }) => value);

  it('offers to leave out what has no codes, and to create those that the user may', () => {
    const lists = new FixLists(withRights('DEPARTMENTCODESUB'));
    lists.take({
      availableCompanyDepartments: [{ departmentCode: 'BAKE', departmentDescription: 'Bakery' }],
    });
    // The empty value is the SELECT entry. Of the entries that create a code only ADD_DEPARTMENT
    // appears, as it alone belongs to this list and its right is given.
    expect(values(lists.ofClientCodes(), 'departmentCodes')).toEqual([
      '',
      'DO NOT IMPORT',
      'ADD_DEPARTMENT',
      'BAKE',
    ]);
    expect(values(lists.ofLines(), 'departmentCodes')).toEqual(['', 'DO NOT IMPORT', 'BAKE']);
    // No projects have been read and the right to create them is lacking, so just the two fixed
    // entries remain.
    expect(values(lists.ofClientCodes(), 'projectCodes')).toEqual(['', 'DO NOT IMPORT']);

    expect(lists.add('ADD_PROJECT', 'a-1', 'Annex')).toBe('A-1');
    expect(lists.ofClientCodes().get('projectCodes')!.at(-1)).toEqual({
      value: 'A-1',
      text: 'A-1 - ANNEX',
    });
    const projects = [
      { projectCode: 'A-1', projectDescription: 'Annex' },
      { projectCode: 'B-1', projectDescription: 'Barn' },
    ];
    // The first reply lacks A-1, so the created code is put after B-1. The second has it, so it
    // appears once, in the reply's place.
    for (const [read, offered] of [
      [projects.slice(1), ['B-1', 'A-1']],
      [projects, ['A-1', 'B-1']],
    ] as const) {
      lists.take({ availableCompanyProjects: read });
      // The cut drops the empty entry and DO NOT IMPORT.
      expect(values(lists.ofLines(), 'projectCodes').slice(2)).toEqual(offered);
    }
  });

  it('offers every day of the line’s own period', () => {
    const lists = new FixLists(withRights());
    // The clocks change within it.
    const days = lists.ofPeriod('03/07/2027', '03/20/2027').map(({ value }) => value);
    // The 7th to the 20th are 14 days, and the entry for leaving out makes 15.
    expect(days).toHaveLength(15);
    expect([days[0], days[1], days[14]]).toEqual(['DO NOT IMPORT', '03/07/2027', '03/20/2027']);
    // Periods are kept by start and end, so a second one must not get the days of the first.
    expect(
      lists
        .ofPeriod('03/21/2027', '03/22/2027')
        .map(({ value }) => value)
        .slice(1),
    ).toEqual(['03/21/2027', '03/22/2027']);
    // Without a start there are no days, and only the entry for leaving out is left.
    expect(lists.ofPeriod('', '03/20/2027')).toHaveLength(1);
  });
});
