/*
 * Checks the list of job titles in the DOM and, where it matters, the value that ends up in the
 * form. `show` begins an onboarding, puts the rows into it, draws the component and returns
 * helpers that move the focus, type and read messages. The helpers wait until the fixture is
 * stable, as much of what is tested happens on leaving a cell. Row numbers count from 1, like the
 * labels.
 */
import { TestBed } from '@angular/core/testing';
import type { ListRow } from '../definition';
import { OnboardingForm } from '../onboarding-form';
import { businessStructure } from '../sections/business-structure';
import { clientInformation } from '../steps/client-information';
import { begin, enter } from '../steps/test-wizard';
import { EntryList } from './entry-list';

const { jobTitles } = businessStructure;
const jobs = clientInformation.pages
  .flatMap(({ rows }) => rows)
  .find((row): row is ListRow => 'list' in row && row.list.name === jobTitles.name)!;
/**
 * An entry with an empty text in each field, which `show` lays under the given rows so that a test
 * names just what matters to it.
 */
const blank = Object.fromEntries(jobs.columns.map(({ field }) => [field, '']));

/** The list of job titles with these rows. */
async function show(...rows: Partial<typeof blank>[]) {
  const states = [{ stateCode: 'AZ', stateDescription: 'Arizona' }];
  const onboarding = await begin({ clientAvailableCodes: { availableStates: states } });
  enter(
    onboarding,
    jobTitles,
    rows.map((row) => ({ ...blank, ...row }) as typeof blank),
  );
  const fixture = TestBed.createComponent(EntryList);
  fixture.componentRef.setInput('row', jobs);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const cell = (label: string) =>
    [...host.querySelectorAll('label')].find(({ textContent }) => textContent.trim() === label)!
      .control as HTMLInputElement;
  return {
    cell,
    settle: () => fixture.whenStable(),
    rowText: (row: number) => host.querySelectorAll('tbody tr')[row - 1].textContent,
    missing: () =>
      [...host.querySelectorAll('.invalid-feedback')].map((text) => text.textContent.trim()),
    // The focus comes first, as it makes the former cell lose it and so runs the checks there. The
    // event bubbles because the list listens on the elements around the editors.
    async type(label: string, text: string) {
      cell(label).focus();
      cell(label).value = text;
      cell(label).dispatchEvent(new Event('input', { bubbles: true }));
      await fixture.whenStable();
    },
    async goTo(label: string) {
      cell(label).focus();
      await fixture.whenStable();
    },
  };
}

it('tells what a row lacks once the user has left it', async () => {
  const all = Object.fromEntries(jobs.columns.map(({ field }) => [field, 'NO']));
  const { cell, goTo, missing, type } = await show({ ...all, jcTitle: '' }, all);
  expect(missing()).toEqual([]);
  expect(cell('Job Title 1').getAttribute('aria-required')).toBe('true');
  await goTo('Job Code 1');
  await goTo('Job Code 2');
  expect(missing()).toEqual(['Job Title is required']);
  await type('Job Code 3', 'COOK');
  expect(missing()).toHaveLength(1);
  await goTo('Job Title 3');
  expect(missing()).toHaveLength(1);
  await goTo('Job Code 1');
  // One from row 1, which still lacks its title, and one for each column of row 3 except the job
  // code, which holds COOK.
  expect(missing()).toHaveLength(1 + jobs.columns.length - 1);
  await type('Job Code 3', '');
  await goTo('Job Code 1');
  // Row 3 is blank again, so it counts as the empty last row and lacks nothing, though it was left
  // before.
  expect(missing()).toHaveLength(1);
  expect(TestBed.inject(OnboardingForm).valueOf(jobTitles)).toHaveLength(2);
});

it('keeps the cell in which the user types, also below a row that was cleared', async () => {
  const { cell, type } = await show({ jcTitle: 'Cook' }, { jcTitle: 'Host' }, { jcTitle: 'Chef' });
  await type('Job Title 2', '');
  // Rows 2 and 3 are now both blank and only Cook remains filled. Cutting the list down to one
  // entry would take away the row that has the focus.
  await type('Job Title 3', '');
  expect(document.activeElement).toBe(cell('Job Title 3'));
  for (const empty of ['', ' ']) {
    await type('Job Title 3', empty);
    const press = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true });
    cell('Job Title 3').dispatchEvent(press);
    expect(document.activeElement, 'the empty row waits for the next entry').toBe(
      cell('Job Title 3'),
    );
  }
});

it('leaves out the blanks around what was pasted, and signs that nobody sees', async () => {
  const { cell, goTo, type } = await show();
  await type('Job Title 1', '\u00a0Head\u200b Cook ');
  await goTo('Job Code 1');
  expect(cell('Job Title 1').value).toBe('Head Cook');
  expect(TestBed.inject(OnboardingForm).valueOf(jobTitles)).toMatchObject([
    { jcTitle: 'Head Cook' },
  ]);
});

it('holds texts that can be found in the rows which the window has not reached', async () => {
  const job = { ...blank, jcState: 'AZ', jcExempt: 'NO' };
  const { missing, rowText, settle } = await show(...Array.from({ length: 30 }, () => job));
  // Row 30 has place 29, beyond the first 20 that begin with editors, so the description is drawn
  // as text and not the code AZ.
  expect(rowText(30)).toContain('Arizona');
  expect(missing()).toEqual([]);
  // As the last page of the wizard does.
  TestBed.inject(OnboardingForm).field(jobTitles)().markAsTouched();
  await settle();
  expect(rowText(30)).toContain('Job Title is required');
  // State and exemption are filled in each of the 30 rows, so two columns fewer are missing. The
  // blank row 31 adds nothing.
  expect(missing()).toHaveLength(30 * (jobs.columns.length - 2));
});
