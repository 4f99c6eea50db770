import type { Page } from '@playwright/test';
import { endpoints } from '../src/app/core/back-office/endpoints.ts';
import { choose, expect, holdUp, provoke, signIn, test } from './fixtures.ts';
import { cell, closeDialog, openTimesheet, saveTimesheet, toggleLines } from './moves.ts';

// People type hours from paper, and look at the paper. Each list is typed key by key; then what is stored is
// compared person by person.

/** What the paper says of each person, by column; the rest of their line is blank, and stays as it is stored. */
type PaperList = Record<string, Record<string, number>>;

/** In the order of the timesheet, on two pages. The cells of Karen Hart and Uma Larsen are locked. */
const phoenix: PaperList = {
  'Banks, Boris': { Regular: 38, Bonus: 101 },
  'Brandt, Kenji': { Regular: 37.5, Overtime: 2 },
  'Castillo, Olga': { Regular: 36, Bonus: 103 },
  'Castillo, Ruben': { Regular: 35, Holiday: 4 },
  'Delgado, Nadia': { Regular: 34, Overtime: 0 },
  'Employee, Emma': { Regular: 33, Mileage: 12 },
  'Flores, Noah': { Regular: 31, Bonus: 107 },
  'Greco, Chloe': { Regular: 30, Mileage: 0 },
  'Haddad, Zoe': { Regular: 29, Overtime: 1.25 },
  'Hart, Karen': {},
  'Ibarra, Victor': { Regular: 28, Bonus: 111 },
  'Keller, Maria': { Regular: 27, 'Paid Time Off': 8 },
  'Larsen, Milo': { Regular: 26, Bonus: 113 },
  'Larsen, Uma': {},
  'Mann, Dina': { Regular: 24, Bonus: 115 },
  'Nash, Lucia': { Regular: 23, Holiday: 0 },
  'Newhire, Nell': { Regular: 22, Bonus: 117 },
  'Paper, Paul': { Regular: 21, Overtime: 3 },
  'Silva, Grace': { Regular: 19, Bonus: 119 },
  'Tanaka, Elsa': { Regular: 18, Mileage: 7 },
};

interface Pace {
  /** Milliseconds between two keys */
  pause?: number;
  /** Milliseconds by which each answer of the back office is late */
  answers?: number;
}

/** On its keyboard, or above it, "Next" sends no key: the browser looks for the next field by itself. */
interface Device {
  width: number;
  height: number;
  isSafari: boolean;
  rowsOnPage: '10' | '20';
}

const phone: Device = { width: 412, height: 915, isSafari: false, rowsOnPage: '10' };
const tablet: Device = { width: 820, height: 1180, isSafari: true, rowsOnPage: '20' };
const tabletSideways: Device = { ...tablet, width: 1180, height: 820 };

/** Among them are a page's end, the lower edge of a tablet held sideways, and somebody whose cells are locked. */
const amid: PaperList = Object.fromEntries(Object.entries(phoenix).slice(8, 13));

interface Trial {
  name: string;
  list: PaperList;
  type: typeof alongRows;
  pace?: Pace;
  device?: Device;
}

/** To try another list, or another way to type one, add a line. */
const trials: Trial[] = [
  { name: 'down the columns with Enter', list: phoenix, type: downColumns },
  { name: 'along the rows with Tab', list: phoenix, type: alongRows },
  {
    name: 'past the open lines of one person, with a blank after them',
    list: { ...phoenix, 'Castillo, Olga': {}, 'Castillo, Ruben': { Overtime: 4 } },
    type: pastOpenLines,
  },
  { name: 'by "Next" on a phone', list: amid, type: alongRows, device: phone },
  { name: 'by "Next" on a tablet', list: amid, type: alongRows, device: tablet },
  {
    name: 'by "Next" on a tablet held sideways',
    list: amid,
    type: alongRows,
    device: tabletSideways,
  },
  {
    name: 'down the columns while answers are late',
    list: phoenix,
    type: downColumns,
    pace: { answers: 500 },
  },
];

// Laptops have them, too.
test.use({ hasTouch: true });

for (const { name, list, type, pace = {}, device } of trials) {
  test(`a paper list that is typed ${name} lands person by person`, async ({ page }) => {
    test.slow();
    await signIn(page, 'clara.client');
    await openTimesheet(page, 'Phoenix Site');
    const before = await storedHours(page);
    await slowDown(page, pace);
    await type(page, list, pace, device);
    await saveTimesheet(page);
    const lines = Object.entries(before).map(([person, hours]) => [
      person,
      { ...hours, ...list[person] },
    ]);
    expect(await storedHours(page)).toEqual(Object.fromEntries(lines));
  });
}

test.describe('with a mouse', () => {
  // A touch screen gets no focus in the first cell.
  test.use({ hasTouch: false });

  test('a list that begins with a locked person lands person by person from the first key on', async ({
    page,
  }) => {
    await signIn(page, 'clara.client');
    await openTimesheet(page, 'Phoenix Site');
    await toggleLines(page, 'Banks, Boris');
    const jobs = page.locator('app-job-cost-editor tbody tr');
    await expect(jobs.first()).toBeVisible();
    const newLine = jobs.nth((await jobs.count()) - 1);
    await choose(newLine, 'Pay Code', 'Regular');
    await newLine.getByLabel('Hours/Amount/Units Paid').fill('2');
    await saveTimesheet(page);
    const before = await storedHours(page);

    await openTimesheet(page, 'Phoenix Site');
    await expect(cell(page, 'Banks, Boris', 'Regular')).toBeFocused();
    await page.keyboard.type('3');
    const message = page.getByRole('alertdialog');
    await expect(message).toContainText('Regular, Banks, Boris: This cell is locked');
    await closeDialog(message);
    const { 'Banks, Boris': _, ...others } = phoenix;
    for (const { Regular } of [{ Regular: undefined }, ...Object.values(others)]) {
      await press(page, {}, Regular, 'Enter');
    }
    await saveTimesheet(page);
    const lines = Object.entries(before).map(([person, hours]) => [
      person,
      { ...hours, Regular: others[person]?.['Regular'] ?? hours['Regular'] },
    ]);
    expect(await storedHours(page)).toEqual(Object.fromEntries(lines));
  });
});

test('what follows Enter in the only row of a search stays in that row, or is told', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await openTimesheet(page, 'Phoenix Site');
  await page.getByRole('searchbox', { name: 'Search' }).fill('Greco');
  await cell(page, 'Greco, Chloe', 'Regular').click();
  for (const entry of ['38', 'Enter', 'Tab', '2', 'Enter', '7', 'Tab']) {
    if (/\d/.test(entry)) await page.keyboard.type(entry);
    else await page.keyboard.press(entry);
  }
  const notice = page.getByRole('alertdialog', { name: 'Notice' });
  await expect(notice).toContainText('What you have just typed went nowhere');
  await closeDialog(notice);
  await expect(cell(page, 'Greco, Chloe', 'Regular')).toHaveValue('38');
  await expect(cell(page, 'Greco, Chloe', 'Overtime')).toHaveValue('2');
  await expect(page.getByRole('combobox', { name: 'Rows on a page' }).first()).toHaveValue('10');
});

test('a finger that rests on a cell, and a pen, leave each number to its own cell', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await openTimesheet(page, 'Phoenix Site');
  const first = cell(page, 'Banks, Boris', 'Overtime');
  const second = cell(page, 'Brandt, Kenji', 'Overtime');
  const stored = await first.inputValue();
  await first.tap();
  await first.dispatchEvent('dragstart');
  await second.tap();
  await page.keyboard.type('38');
  await expect(second).toHaveValue('38');
  await cell(page, 'Banks, Boris', 'Regular').tap();
  await page.keyboard.press('Enter');
  const next = cell(page, 'Brandt, Kenji', 'Regular');
  await next.dispatchEvent('pointerup', { pointerType: 'touch' });
  await page.keyboard.type('38');
  await expect(next).toHaveValue('38');
  await first.tap();
  await expect(first).toHaveValue(stored);
  // A pen writes where it is.
  await first.evaluate((field: HTMLInputElement) => field.setSelectionRange(0, 0));
  for (const digit of '38') await page.keyboard.insertText(digit);
  await expect(first).toHaveValue('38');
});

test('a message that opens amid a list is closed by no key that was meant for a cell', async ({
  page,
}) => {
  await signIn(page, 'clara.client');
  await openTimesheet(page, 'Phoenix Site');
  const first = cell(page, 'Banks, Boris', 'Regular');
  const typeOn = async (...numbers: string[]) => {
    for (const number of [...numbers, '', '', '']) {
      await page.keyboard.type(number);
      if (!number) await page.keyboard.press('Tab');
      await page.keyboard.press('Enter');
    }
  };
  await first.click();
  await typeOn('8,5', '3', '4');
  const message = page.getByRole('alertdialog');
  await expect(message).toContainText('"8,5" is not a number');
  await message.getByRole('button', { name: 'Close' }).last().click();
  await expect(first).toBeFocused();
  await typeOn('8.5');

  await provoke(page, 'clientPayrollSetTimeSheet', 'refusal', 'The payroll is frozen.');
  const answer = await holdUp(page, 'clientPayrollSetTimeSheet');
  await page.getByRole('button', { name: 'Save' }).click();
  await cell(page, 'Castillo, Olga', 'Regular').click();
  await page.keyboard.type('31');
  answer();
  const issues = page.getByRole('dialog', { name: 'Employee Status List' });
  // `expect` may look up to half a second later, as if the user had paused.
  await issues.waitFor();
  await typeOn('', '30', '29');
  await expect(issues).toContainText('The payroll is frozen.');
});

/** One look at the screen for each column: on its first cell */
async function downColumns(page: Page, list: PaperList, pace: Pace) {
  for (const column of new Set(Object.values(list).flatMap(Object.keys))) {
    const firstPage = page.getByRole('button', { name: 'Previous page' }).first();
    if (await firstPage.isEnabled()) await firstPage.click();
    await cell(page, Object.keys(list)[0], column).click();
    for (const hours of Object.values(list)) await press(page, pace, hours[column], 'Enter');
  }
}

/** One look at the first cell */
async function alongRows(page: Page, list: PaperList, pace: Pace, device?: Device) {
  const row = page.getByRole('row').filter({ hasText: Object.keys(list)[0] });
  const columns = await row
    .getByRole('textbox')
    .evaluateAll((cells) => cells.map(({ ariaLabel }) => ariaLabel!.split(', ')[0]));
  if (device) {
    await page
      .getByRole('combobox', { name: 'Rows on a page' })
      .first()
      .selectOption(device.rowsOnPage);
    await page.setViewportSize(device);
  }
  await row.getByRole('textbox').first().click();
  for (const hours of Object.values(list)) {
    for (const column of columns) await press(page, pace, hours[column], device ?? 'Tab');
  }
}

/** They were entered in the lines, as from a slip with two jobs. */
async function pastOpenLines(page: Page, list: PaperList, pace: Pace) {
  await toggleLines(page, 'Castillo, Olga');
  await expect(page.locator('app-job-cost-editor')).toBeVisible();
  await alongRows(page, list, pace);
}

/** As browsers do; Safari passes over what lies below something else. */
function goToNext(isSafari: boolean) {
  const isFound = (field: HTMLElement) => {
    const { x, y, width, height } = field.getBoundingClientRect();
    const [across, down] = [x + width / 2, y + height / 2];
    const { left, right, top, bottom } = field.closest('[data-grid]')!.getBoundingClientRect();
    const isInView = across > left && across < right && down > top && down < bottom;
    return !isInView || document.elementFromPoint(across, down) === field;
  };
  const fields = [...document.querySelectorAll<HTMLInputElement>('[data-grid] input')];
  const next = fields
    .slice(fields.indexOf(document.activeElement as HTMLInputElement) + 1)
    .filter((field) => field.matches(':read-write') && field.tabIndex >= 0)
    .find((field) => !isSafari || isFound(field));
  next?.focus({ preventScroll: true });
  next?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

async function press(
  page: Page,
  { pause: delay }: Pace,
  number: number | undefined,
  key: string | Device,
) {
  if (number !== undefined) await page.keyboard.type(String(number), { delay });
  if (typeof key === 'string') await page.keyboard.press(key, { delay });
  else await page.evaluate(goToNext, key.isSafari);
}

async function slowDown(page: Page, { answers = 0 }: Pace) {
  if (!answers) return;
  await page.route(/\/subroutine\//, async (route) => {
    await new Promise((done) => setTimeout(done, answers));
    await route.continue();
  });
}

/** As the back office holds them, by person and column */
async function storedHours(page: Page): Promise<PaperList> {
  const address = page.url();
  // Else an answer to the former page could still come, or one that was held up for it.
  await page.unrouteAll({ behavior: 'wait' });
  await page.goto('about:blank');
  const answer = page.waitForResponse(`**/${endpoints.clientPayrollGetEmployeesSelectedBatch}`);
  await page.goto(address);
  const { batchTimeSheetProfile, batchEmployeesTimeSheet } = (await (await answer).json()).JSONOUT
    .responseBody;
  const stored: PaperList = {};
  for (const { employeeSortName, detailTimeSheetEntry } of batchEmployeesTimeSheet) {
    const hours: Record<string, number> = (stored[employeeSortName] = {});
    for (const payCode of batchTimeSheetProfile[0].clientAvailablePayCodes) {
      hours[payCode.availPayCodeDescription] = 0;
    }
    for (const { payCodeDescription, hoursOrAmount } of detailTimeSheetEntry) {
      hours[payCodeDescription] = (hours[payCodeDescription] ?? 0) + Number(hoursOrAmount);
    }
  }
  return stored;
}
