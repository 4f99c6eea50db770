import { expect, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, logOut } from './moves.ts';

test('forms are ordered to a new address, and the order is repeated', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.getByRole('button', { name: 'See all options' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Order Printed Forms' }).click();
  const goOn = page.getByRole('button', { name: 'Continue' });
  await expect(goOn).toBeDisabled();
  for (const [label, text] of [
    ['Contact Name', 'Nora Vance'],
    ['Company Name', 'Bluebird Bakeries'],
    ['Delivery Address', '7 Canyon Street'],
    ['City', 'Reno'],
    ['Zip Code', '89501'],
    ['Contact Phone', '(775) 555-0160'],
  ]) {
    await page.getByLabel(label).fill(text);
  }
  await page.getByRole('textbox', { name: 'State', exact: true }).fill('NV');
  await page.getByLabel('Quantity: Employment Application').fill('4');
  await goOn.click();
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await expect(notice).toContainText('Please enter a state value');
  await closeDialog(notice);
  await page.getByLabel('State: Employment Application').fill('NV');
  await page.getByRole('checkbox', { name: 'Voluntary Self-Identification' }).check();

  await page.getByRole('button', { name: 'View Previous Orders' }).click();
  const history = page.getByRole('dialog', { name: 'Order History' });
  await expect(history.getByRole('row')).toHaveCount(3);
  await history.getByRole('button', { name: /1001A/ }).first().click();
  const earlier = page.getByRole('dialog', { name: /Order 1001A/ });
  await earlier.getByRole('button', { name: 'Change Order' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Keep Order' }).click();
  await earlier.getByRole('button', { name: 'Cancel' }).click();

  await provoke(page, 'clientSOAPSaveNewHrOrderForm', 'refusal');
  await goOn.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await goOn.click();
  const review = page.getByRole('dialog', { name: 'Review Your Order' });
  await expect(review).toContainText('Reno, NV 89501');
  await expect(review.getByRole('row')).toHaveText([
    /State/,
    /NV\s*4\s*Employment Application/,
    /1\s*Voluntary/,
  ]);
  await provoke(page, 'clientSOAPSaveNewHrOrderForm', 'failure');
  await review.getByRole('button', { name: 'Complete Order' }).click();
  await expect(review.getByRole('alert')).toBeVisible();
  // It arrives, but the answer doesn't.
  await provoke(page, 'clientSOAPSaveNewHrOrderForm', 'lost');
  await review.getByRole('button', { name: 'Complete Order' }).click();
  const done = page.getByRole('dialog', { name: 'Order Completed' });
  await done.getByRole('button', { name: 'Close' }).first().click();
  await expect(page.getByLabel('City')).toHaveValue('');
  await expect(page.getByRole('region', { name: 'Saved Addresses' })).toContainText('Nora Vance');

  await page.getByRole('button', { name: 'View Previous Orders' }).click();
  await expect(history.getByRole('row')).toHaveCount(4);
  await history.getByRole('button', { name: /1001A/ }).first().click();
  await expect(earlier).toContainText('Nora Vance');
  await earlier.getByRole('button', { name: 'Order Again' }).click();
  await review.getByRole('button', { name: 'Complete Order' }).click();
  await done.getByRole('button', { name: 'Close' }).first().click();

  // The oldest order went to an address that is gone.
  await page.getByRole('button', { name: 'View Previous Orders' }).click();
  await expect(history.getByRole('row')).toHaveCount(5);
  await history.getByRole('button', { name: /1001A/ }).last().click();
  await expect(earlier.getByRole('button', { name: 'Order Again' })).toBeDisabled();
  await earlier.getByRole('button', { name: 'Change Order' }).click();
  await page.getByRole('button', { name: 'Use this address' }).first().click();
  await page.getByLabel('Contact Name').fill('Lee Marsh');
  await page.getByRole('button', { name: 'Show All Forms' }).click();
  await expect(page.getByLabel('Quantity:')).toHaveCount(4);
  await goOn.click();
  await review.getByRole('button', { name: 'Discard Order' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Discard Order' }).click();
  await expect(page.getByLabel('City')).toHaveValue('');
  await expect(page.getByRole('region', { name: 'Saved Addresses' })).toContainText('Lee Marsh');
});

test('the cards of Human Resources follow the user, and lead to documents and partners', async ({
  page,
}) => {
  await signIn(page, 'connie.contracts');
  await page.getByRole('link', { name: 'Human Resources' }).click();
  const handbooks = page.getByRole('region', { name: 'Handbooks and Documents' });
  await handbooks.getByRole('button', { name: 'See All' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('heading', { level: 2 })).toHaveText([
    'Client Handbooks',
    'Telvaro Core Handbooks',
    'Addendums',
  ]);
  await dialog.getByRole('button', { name: 'Close' }).first().click();
  await expect(page.getByRole('region', { name: 'Active Onboarding' })).toContainText(/ashworth/i);
  await expect(page.getByRole('region', { name: 'Training' })).toBeHidden();
  await logOut(page);

  await signIn(page, 'tina.timeclock');
  await page.getByRole('link', { name: 'Human Resources' }).click();
  const courses = page.waitForEvent('popup');
  const training = page.getByRole('region', { name: 'Training' });
  await expect(training.getByRole('link')).toHaveCount(0);
  await training.getByRole('button', { name: 'Website' }).click();
  await (await courses).waitForURL(/\/bridgelms\?svToken=/);

  await page.goto('/development/hr-cards');
  const alerts = page.getByRole('region', { name: 'HR Compliance' });
  await alerts.getByRole('button', { name: 'See All' }).click();
  const readMore = dialog.getByRole('button', { name: 'Read More' });
  await readMore.first().click();
  await readMore.last().click();
  await expect(dialog.getByRole('button', { name: 'Read Less' })).toHaveCount(1);
});
