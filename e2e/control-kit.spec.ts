/*
 * Tries the controls on the development pages, without signing in: dialogs, select boxes, typed
 * fields, calendars, a tree and a file drop. The tests work them by key, mouse and window size,
 * then check where the focus is, what is open and what lies in view. Most steps build on the state
 * the step before has left, such as an open list or the position of the caret, so their order
 * matters.
 */
import { expect, test } from './fixtures.ts';

test('dialogs stack, keep Escape to the uppermost control, and give the focus back', async ({
  page,
}) => {
  await page.goto('/development/fields');
  await page.getByRole('link', { name: 'Dialogs' }).click();
  const opener = page.getByRole('button', { name: 'Size md' });
  await opener.click();
  const dialog = page.getByRole('dialog', { name: 'Add Division (md)' });
  await expect(dialog.getByLabel('Code')).toBeFocused();

  await dialog.getByLabel('Worksite').press('Enter');
  await expect(page.getByRole('option', { name: 'Boston' })).toBeVisible();
  // List and dialog are both open, and the key may close only the list. The steps below still need
  // the dialog.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('listbox')).toBeHidden();

  // A phone held sideways has room for the calendar neither below nor above the field.
  await page.setViewportSize({ width: 740, height: 340 });
  await dialog.getByLabel('Opened').press('Enter');
  // A ratio of 1 asks for the whole element. The month at the top and the last day at the bottom
  // stand for the entire calendar.
  await expect(page.getByLabel('Select month')).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('gridcell').last()).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.keyboard.press('Escape');
  await expect(page.getByLabel('Select month')).toBeHidden();

  const save = dialog.getByRole('button', { name: 'Save' });
  await save.click();
  const question = page.getByRole('alertdialog', { name: 'Confirmation' });
  await expect(question.getByRole('button', { name: 'Yes' })).toBeFocused();
  // Closes the question alone and gives the focus back to Save. The same key, pressed once more,
  // then closes the dialog and returns the focus to its opener.
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(save).toBeFocused();

  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
  await expect(opener).toBeFocused();

  await opener.click();
  // The first step back closes the dialog and the second leaves the page. So an open dialog has a
  // history entry of its own, and the one closed by Escape before must not have left any behind.
  await page.goBack();
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Dialogs' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Fields' })).toBeVisible();
});

test('a select box is worked by keyboard and draws long lists as they are scrolled', async ({
  page,
}) => {
  await page.goto('/development/fields');
  const payCode = page.getByLabel('Pay Code');
  await payCode.press('Enter');
  await payCode.press('ArrowDown');
  await payCode.press('Enter');
  await expect(payCode).toHaveValue('Overtime');
  await expect(page.getByRole('listbox')).toBeHidden();

  const employee = page.getByLabel('Employee');
  // The digits are looked for anywhere in the name. They also fit 01230 to 01239, and Enter takes
  // the first hit, 00123.
  await employee.pressSequentially('0123');
  await employee.press('Enter');
  await expect(employee).toHaveValue('Employee 00123');
  await employee.press('Enter');
  const chosen = page.getByRole('option', { name: 'Employee 00123' });
  await expect(chosen).toBeInViewport();
  await expect(chosen).toHaveAttribute('aria-selected', 'true');
  await employee.press('End');
  const last = page.getByRole('option', { name: 'Employee 03000' });
  await expect(last).toBeInViewport();
  // Only a part of the options is in the document, so the attribute has to tell the true place
  // among all 3000. The chosen one, now far off, has been removed.
  await expect(last).toHaveAttribute('aria-posinset', '3000');
  await expect(chosen).toHaveCount(0);

  const list = page.getByRole('listbox');
  // Half the height of 3000 options lies near number 1500. This works only if options that are not
  // drawn still take up their room.
  await list.evaluate((list) => (list.scrollTop = list.scrollHeight / 2));
  await expect(page.getByRole('option', { name: 'Employee 01502' })).toBeInViewport();
  await list.hover();
  // Ten turns of 300 pixels make 3000 pixels, or about 84 rows of some 36 pixels, from around 1502
  // back to around 1418. Another row height would change these numbers.
  for (let turn = 0; turn < 10; turn++) await page.mouse.wheel(0, -300);
  await expect(page.getByRole('option', { name: 'Employee 01418' })).toBeInViewport();
  expect(await page.getByRole('option').count()).toBeLessThan(300);
  // Scrolling has not moved the active option. It is still the last one, so one step up leads to
  // 2999 and brings the list back there.
  await employee.press('ArrowUp');
  await expect(page.getByRole('option', { name: 'Employee 02999' })).toBeInViewport();
});

test('the list of a select box stays within what the user sees of the window', async ({ page }) => {
  // As at a zoom of 200 %.
  await page.setViewportSize({ width: 640, height: 400 });
  const list = page.getByRole('listbox');
  // The list must lie between the upper edge and the given height. The minimum of 80 pixels keeps
  // it from passing by shrinking to nothing.
  const fitsIn = async (height: number) => {
    await expect(list).toBeInViewport();
    const { top, bottom } = await list.evaluate((list) => list.getBoundingClientRect());
    expect(top).toBeGreaterThan(0);
    expect(bottom - top).toBeGreaterThan(80);
    expect(bottom).toBeLessThan(height);
  };
  await page.goto('/development/dialogs');
  await page.getByRole('button', { name: 'Size md' }).click();
  await page.getByRole('dialog').getByLabel('Worksite').click();
  await fitsIn(400);

  await page.goto('/development/fields');
  await page.getByLabel('Employee').click();
  await fitsIn(400);
  // The keyboard of a phone slides in.
  await page.evaluate(() => {
    // Puts the field 60 pixels below the upper edge, which leaves less than 190 of the 250 pixels
    // for a list beneath it.
    scrollTo({ top: scrollY + document.activeElement!.getBoundingClientRect().top - 60 });
    // Only the visual viewport shrinks, while the window keeps its height of 400, so a list
    // measured against the window would reach too far down.
    Object.defineProperty(visualViewport, 'height', { value: 250 });
    visualViewport!.dispatchEvent(new Event('resize'));
  });
  await fitsIn(250);
});

test('fields take each key where the user types it', async ({ page }) => {
  await page.goto('/development/fields');
  const email = page.getByLabel('E-mail Address');
  await email.pressSequentially(' rita@example.com');
  await expect(email).toHaveValue('rita@example.com');
  const phone = page.getByRole('textbox', { name: 'Phone' });
  await phone.press('Home');
  // The other digits move up through the mask, from (212) 555-0100 to (125) 550-100. The 2 typed
  // next restores the number only if the caret has stayed in front; at the end it would give (125)
  // 550-1002.
  await phone.press('Delete');
  await expect(phone).toHaveValue('(125) 550-100');
  await phone.press('2');
  await expect(phone).toHaveValue('(212) 555-0100');
});

test('one calendar is open at a time', async ({ page }) => {
  await page.goto('/development/fields');
  const calendars = page.getByRole('button', { name: 'Calendar' });
  await calendars.nth(0).click();
  await calendars.nth(1).click();
  await expect(page.getByLabel('Select month')).toHaveCount(1);
  // The focus is within the calendar just opened, so Enter picks a day there.
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('End Date')).toHaveValue(/^\d\d\/\d\d\/\d{4}$/);
});

test('tree rows are moved by dragging and by keyboard, where they are let in', async ({ page }) => {
  await page.goto('/development/tree');
  await page.getByRole('button', { name: 'Expand/Collapse All' }).click();
  const row = (name: string) => page.getByText(name, { exact: true });
  const message = page.getByRole('status');

  // Not awaited yet, since the promise is fulfilled only by the drop below. The capture phase
  // reads the data before a handler further down could stop the event.
  const dragged = page.evaluate(
    () =>
      new Promise((done) => {
        const read = ({ dataTransfer }: DragEvent) => done(dataTransfer?.getData('text/plain'));
        addEventListener('drop', read, { capture: true, once: true });
      }),
  );
  await row('W-4 2026').dragTo(row('Archive'));
  expect(await dragged, 'without data, Safari drags nothing').toBe('W-4 2026');
  await expect(message).toHaveText('Moved W-4 2026 to Archive');
  // This folder does not let the row in, so the message of the move before must still stand.
  await row('Direct deposit form').dragTo(row('Other'));
  await expect(message).toHaveText('Moved W-4 2026 to Archive');

  await row('Non-disclosure agreement').click();
  await expect(message).toHaveText('Picked Non-disclosure agreement');
  await page.keyboard.press('Alt+ArrowUp');
  await expect(message).toHaveText('Moved Non-disclosure agreement to Agreements');
  await page.keyboard.press('Alt+ArrowDown');
  await page.keyboard.press('Alt+ArrowDown');
  await expect(message).toHaveText('Moved Non-disclosure agreement to Payroll');
  // The focus has to follow the row to its new place, or the next key press would no longer move
  // it.
  await expect(page.getByRole('treeitem', { name: 'Non-disclosure agreement' })).toBeFocused();
});

test('files are dropped, checked and sent; what was not stored stays', async ({ page }) => {
  await page.goto('/development/files');
  // A DataTransfer exists only within the page, so a handle to it is passed on to the drop event.
  const dropped = await page.evaluateHandle(() => {
    const data = new DataTransfer();
    data.items.add(new File(['x'], 'report.pdf'));
    data.items.add(new File(['x'], 'fail.pdf'));
    return data;
  });
  await page.getByText('or drop files here').dispatchEvent('drop', { dataTransfer: dropped });
  await page.getByRole('button', { name: 'UPLOAD' }).click();
  await expect(page.getByRole('alert')).toContainText('did not upload: fail.pdf');
  // One entry may be left: the stored file is gone, and the failed one stays.
  await expect(page.getByRole('listitem')).toHaveText(/fail\.pdf/);
});
