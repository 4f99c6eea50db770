import { checkFiles } from './check-files';

const file = (name: string, size = 1) => ({ name, size }) as File;

describe('checkFiles', () => {
  it.each([
    ['good files', [file("Ann's (W-4) & I-9_2026, v1.pdf"), file('a.b', 5_000_000)], [0, 1], ''],
    [
      'files that are too big, before their names',
      [file('a.pdf'), file('b#.pdf', 5_000_001), file('c.pdf', 6_000_000)],
      [0],
      'The file(s) are too big: b#.pdf, c.pdf (limit 5 mb)',
    ],
    [
      'files without content, such as those that another program is still writing',
      [file('a.pdf', 0), file('b.pdf'), file('c#.pdf', 0)],
      [1],
      'The file(s) are empty: a.pdf, c#.pdf',
    ],
    [
      'files without an extension',
      [file('README'), file('.env'), file('a.txt')],
      [2],
      'Invalid file extension: README, .env. ',
    ],
    [
      'both kinds at once',
      [file('big.pdf', 9_000_000), file('README')],
      [],
      'The file(s) are too big: big.pdf (limit 5 mb)\nInvalid file extension: README. ',
    ],
  ])('tells %s', (_, files, accepted, refusal) => {
    expect(checkFiles(files, 5)).toEqual({ accepted: accepted.map((i) => files[i]), refusal });
  });

  it('takes a screenshot of a Mac, whose name holds a sign that looks like a blank', () => {
    const { accepted, refusal } = checkFiles([new File(['1'], 'at 4.03.22\u202fPM.png')], 5);
    expect([accepted[0].name, accepted[0].size, refusal]).toEqual(['at 4.03.22 PM.png', 1, '']);
  });

  it.each(['a/b.pdf', 'año.pdf', 'a#.pdf'])('refuses everything for the name %s', (name) => {
    const { accepted, refusal } = checkFiles([file('good.pdf'), file(name)], 5);
    expect(accepted).toEqual([]);
    expect(refusal).toContain('invalid characters');
  });
});
