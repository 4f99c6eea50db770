import { expect, test } from './fixtures.ts';

const undo = 'ControlOrMeta+z';

test('undo takes back what is being typed, and nothing that was entered before', async ({
  page,
}) => {
  await page.goto('/development/data-grid-editing');
  const cells = page.getByLabel(/^Pay code 2, Employee [123]$/);
  await cells.first().click();
  const first = ['1', 'Enter', '3', 'Backspace', '2', 'Enter', undo, undo];
  const last = ['Delete', '5', 'Enter', 'ArrowUp', undo, '6', undo, undo, undo, 'Enter'];
  for (const key of [...first, ...last]) await page.keyboard.press(key);
  expect(
    await cells.evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value)),
  ).toEqual(['1', '2', '5']);
});
