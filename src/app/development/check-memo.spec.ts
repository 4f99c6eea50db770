/*
 * Opens the memo dialog as a caller would, types into it and submits. One case starts without a
 * memo and adds one, the other starts with "Bonus" and clears it, so the button text and the
 * returned memo are checked both ways.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Dialog } from '../core/ui/dialog/dialog';
import { CheckMemo } from './check-memo';

it.each([
  ['Add', undefined, 'Bonus'],
  ['Save', 'Bonus', ''],
])('%s: takes the memo over "%s"', async (button, checkMemo, typed) => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const employee = { employeeName: 'Abbott, Omar', checkMemo };
  const { result } = TestBed.inject(Dialog).open(CheckMemo, { inputs: { employee } });
  // The failing expect throws while no input is in the document, which makes waitFor try again.
  const field = await vi.waitFor(
    () => document.querySelector<HTMLInputElement>('input') ?? expect.fail(),
  );
  expect([field.value, field.maxLength]).toEqual([checkMemo ?? '', 50]);
  field.value = typed;
  // Setting value from script fires no event, so the form would miss the new text without this
  // one.
  field.dispatchEvent(new Event('input'));
  const submit = document.querySelector<HTMLButtonElement>('[type="submit"]')!;
  expect(submit.textContent.trim()).toBe(button);
  submit.click();
  expect(await result).toMatchObject({ data: { checkMemo: typed } });
});
