import type { Browser, Page } from '@playwright/test';
import { choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { closeDialog, openAction } from './moves.ts';

const details = '/client/employees/employee/E10152/details/personal';

async function openAs(user: string, browser: Browser, baseURL: string | undefined, path: string) {
  const page = await browser.newPage({ baseURL });
  await signIn(page, user);
  await page.goto(path);
  return page;
}

const section = (page: Page, heading: string) =>
  page.locator('app-address-section').filter({ has: page.getByRole('heading', { name: heading }) });

function isOnTop(field: Element): boolean {
  const { x, y, width, height } = field.getBoundingClientRect();
  return document.elementFromPoint(x + width / 2, y + height / 2) === field;
}

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 } });

  test('an employee moves house while the company changes the phone number, and nothing is lost', async ({
    page,
    browser,
    baseURL,
  }) => {
    await signIn(page, 'emma.employee');
    await provoke(page, 'profileGetEEPersonalDetails', 'refusal', 'Your record is being updated.');
    await page.goto('/employee/profile');
    await expect(page.getByRole('alert')).toContainText('Your record is being updated.');
    await expect(page.getByRole('button', { name: 'Edit' })).toBeHidden();
    await page.reload();
    await page.getByRole('button', { name: 'Edit' }).click();
    const [home, mailing] = [section(page, 'Home Address'), section(page, 'Mailing Address')];
    await home.getByLabel('Address Line 1').fill('12 mill rd');
    // The street alone would be stored with the former city.
    await page.keyboard.press('Enter');
    await expect(home.getByLabel('Address Line 2')).toBeFocused();
    await provoke(page, 'clientEmployeeZipcode', 'failure');
    await home.getByLabel('ZIP Code').fill('85281');
    const save = page.getByRole('button', { name: 'Save' });
    await expect(home.getByRole('alert')).toContainText('Something went wrong');
    await expect(save).toBeDisabled();
    await home.getByRole('button', { name: 'Try again' }).click();
    const suggestion = page.getByRole('dialog', { name: 'Confirmation' });
    await suggestion.getByRole('button', { name: 'Cancel' }).click();
    const zip = home.getByLabel('ZIP Code');
    await expect(zip).toBeFocused();
    await expect.poll(() => zip.evaluate(isOnTop), 'the menu covers no focused field').toBe(true);
    await zip.fill('85281');
    // It may open amid the typing: a blank must press nothing.
    await expect(suggestion.locator(':focus')).toContainText('12 Mill Road');
    await suggestion.getByRole('button', { name: 'Confirm' }).click();
    await expect(mailing).toContainText('12 Mill Road, Tempe, Arizona 85281');

    await mailing.getByLabel('Same as home address').uncheck();
    await mailing.getByLabel('Address Line 1').fill('PO Box 7');
    await mailing.getByLabel('ZIP Code').fill('85283');
    await expect(save).toBeDisabled();
    await choose(mailing, 'State and City', 'AZ - Maricopa - Guadalupe');

    const office = await openAs('clara.client', browser, baseURL, details);
    await office.getByRole('button', { name: 'Edit' }).click();
    await office.getByLabel('Mobile Phone').fill('4805550111');
    await office.getByRole('button', { name: 'Save' }).click();
    await expect(office.getByText('have been saved')).toBeVisible();

    await save.click();
    await expect(page.getByRole('alert')).toContainText('changed by someone else');
    await provoke(page, 'profileGetEEPersonalDetails', 'failure');
    await save.click();
    await expect(page.getByText('have been saved')).toBeVisible();
    await expect(page.getByText('Home Address'), 'the former record is gone').toBeHidden();
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByText('(480) 555-0111')).toBeVisible();

    await office.reload();
    await expect(section(office, 'Home Address')).toContainText('12 Mill Road');
    await expect(office.getByText('(480) 555-0111')).toBeVisible();
    await section(office, 'Mailing Address').getByRole('heading').click();
    await expect(section(office, 'Mailing Address')).toContainText('Guadalupe');
    await office.close();
  });
});

test('what the office types into an address does not undo that the employee has moved', async ({
  page,
  browser,
  baseURL,
}) => {
  await signIn(page, 'clara.client');
  await page.goto(details);
  const home = section(page, 'Home Address');
  const [edit, save] = ['Edit', 'Save'].map((name) => page.getByRole('button', { name }));
  await edit.click();
  await home.getByLabel('Unit Number').fill('4B');

  const employee = await openAs('emma.employee', browser, baseURL, '/employee/profile');
  await employee.getByRole('button', { name: 'Edit' }).click();
  const moved = section(employee, 'Home Address');
  await moved.getByLabel('Address Line 1').fill('12 Mill Road');
  await moved.getByLabel('ZIP Code').fill('85281');
  await employee.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await employee.getByRole('button', { name: 'Save' }).click();
  await expect(employee.getByText('have been saved')).toBeVisible();
  await employee.close();

  const change = await openAction(page, 'Status Change');
  const read = page.waitForResponse(/ClientEmployeeDetail$/i);
  await change.getByRole('button', { name: 'Cancel' }).click();
  await read;
  await save.click();
  const told = page.getByRole('alert').filter({ hasText: 'has changed since you opened it' });
  await expect(told).toContainText('Home Address: 12 Mill Road, Tempe, Arizona 85281');

  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Exit without saving' }).click();
  await expect(home).toContainText('Unit Number–CityTempe');
  await edit.click();
  await home.getByLabel('Unit Number').fill('4B');
  await expect(told).toBeHidden();
  await save.click();
  await expect(page.getByText('have been saved')).toBeVisible();
  await expect(home).toContainText('Unit Number4BCityTempe');
});

test('an address needs its street, a known ZIP code and a tax area', async ({ page }) => {
  await signIn(page, 'clara.client');
  await page.goto(details);
  await page.getByRole('button', { name: 'Edit' }).click();
  const home = section(page, 'Home Address');
  const [street, zip] = [home.getByLabel('Address Line 1'), home.getByLabel('ZIP Code')];
  const warning = page.getByRole('alertdialog', { name: 'Warning' });
  await street.fill('');
  await zip.fill('80202');
  await expect(warning).toContainText('enter address line 1');
  await closeDialog(warning);
  await expect(street).toBeFocused();
  await page.keyboard.type('PO Box 7');
  await page.keyboard.press('Tab');
  await expect(warning.getByText('tax area')).toBeFocused();
  await closeDialog(warning);
  await expect(zip).toBeFocused();
  await expect(zip).toHaveValue('');

  await page.getByRole('button', { name: 'Save' }).click();
  await expect(warning).toContainText('ZIP code of the home address');
  await closeDialog(warning);
  await zip.fill('99999');
  await expect(home.getByRole('alert')).toContainText('do not know this ZIP code');
  await expect(zip).toHaveAttribute('aria-invalid', 'true');
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled();
});

test('who may not change them reads the details, always those of the employee who was opened last', async ({
  page,
}) => {
  await signIn(page, 'finn.few');
  await page.goto('/client/employees/employeeSearch');
  const employee = (row: number) =>
    page.getByRole('table', { name: 'Employees' }).getByRole('row').nth(row).getByRole('button');
  const goOn = await holdUp(page, 'clientEmployeeDetail');
  const late = page.waitForRequest(/\/ClientEmployeeDetail$/i);
  await employee(2).first().click();
  const ended = (await late).response();
  await page.getByRole('link', { name: 'Employee Search' }).click();
  const [lastName] = (await employee(3).first().innerText()).split(', ');
  await employee(3).first().click();
  const details = page.locator('app-employee-personal-details');
  await expect(details.getByText('Emergency Contact')).toBeVisible();
  goOn();
  await ended;
  await expect(details).toContainText(`Last Name${lastName}`);
  await expect(details.getByRole('button', { name: 'Edit' })).toBeHidden();
});
