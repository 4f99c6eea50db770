import { expect, provoke, signIn, test } from './fixtures.ts';

test('a company crops its logo, sees it in the header, and removes it', async ({ page }) => {
  const header = page.getByRole('link', { name: 'Bluebird Bakeries' }).getByRole('img');
  const button = (name: string) => page.getByRole('button', { name, exact: true });

  await signIn(page, 'clara.client');
  await page.goto('/client/setup/profile');
  await expect(page.getByText('Bluebird Bakeries, Inc.')).toBeVisible();

  const picture = { mimeType: 'image/png', buffer: await page.screenshot() };
  await button('Update').click();
  await page.locator('input[type=file]').setInputFiles({ ...picture, name: 'logo.gif' });
  await expect(page.getByRole('alert')).toContainText('upload a JPEG or PNG');
  await page.locator('input[type=file]').setInputFiles({ ...picture, name: 'R&D logo.png' });
  await page.getByLabel('Part of the picture to keep').locator('[tabindex]').focus();
  // The lower half goes.
  for (const key of ['9', ...Array(15).fill('Shift+Alt+ArrowUp')]) await page.keyboard.press(key);

  await provoke(page, 'clientSOAPUpdClientLogo', 'refusal', 'The picture store is full.');
  await button('Confirm').click();
  await expect(page.getByRole('alert')).toContainText('The picture store is full.');
  await button('Confirm').click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(header).toHaveAttribute('src', /^data:image\/png/);
  const size = await header.evaluate((image: HTMLImageElement) => [
    image.naturalWidth,
    image.naturalHeight,
  ]);
  expect(size).toEqual([600, expect.any(Number)]);
  expect(size[1]).toBeLessThan(250);

  await provoke(page, 'clientSOAPDeleteClientLogo', 'failure');
  for (const isRemoved of [false, true]) {
    await button('Remove').click();
    await button('Yes').click();
    await expect(header).toBeVisible({ visible: !isRemoved });
    await expect(page.getByRole('alert')).toBeVisible({ visible: !isRemoved });
  }
  await expect(button('Remove')).toBeHidden();
  await page.keyboard.press('Tab');
  await expect(button('Update')).toBeFocused();
});
