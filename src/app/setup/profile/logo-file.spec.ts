/*
 * Checks the sizes that `logoSize` works out and which of the chosen files `checkLogo` takes, with
 * the exact words of a refusal.
 */
import { checkLogo } from '../../core/ui/file-chooser/check-files';
import { logoSize } from './logo-file';

describe('a company logo', () => {
  // Where the bounds conflict, the upper one wins: 100 by 400 would need a factor of 4.5 to be
  // wide enough, but 250 / 400 = 0.625 caps it, and 62.5 rounds to 63.
  it.each([
    ['shrinks to the upper bound', [1200, 500], [600, 250]],
    ['grows to the lower bound', [300, 100], [450, 150]],
    ['stays as it is within both', [500, 200], [500, 200]],
    ['keeps its proportions when it is narrow', [100, 400], [63, 250]],
    ['keeps its proportions when it is flat', [1000, 100], [600, 60]],
  ])('%s', (_, [width, height], expected) => {
    expect(Object.values(logoSize(width, height))).toEqual(expected);
  });

  it.each([
    [['logo.JPG'], 'logo.JPG', ''],
    [['logo.jpeg', 'second.png'], 'logo.jpeg', ''],
    [['logo.gif'], undefined, 'Error! Please upload a JPEG or PNG filetype logo.'],
    [['logo'], undefined, 'Invalid file extension: logo. '],
  ])('is taken from %j: %s', (names, taken, refusal) => {
    // The files get no type and the same content, so only their names can tell them apart.
    const files = names.map((name) => new File(['x'], name));
    const checked = checkLogo(files, 2);
    expect([checked.accepted[0]?.name, checked.refusal]).toEqual([taken, refusal]);
  });
});
