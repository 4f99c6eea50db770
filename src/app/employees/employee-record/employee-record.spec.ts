/*
 * Tests the two reports on an employee: one in sections, the other on a single page. The first
 * group calls the block functions directly and compares which W-4 captions come out for a year or
 * a state. The second opens the screens by their route, with the back office answering at once and
 * the list of states held back, to see what is read and when printing is possible.
 */
import { TestBed } from '@angular/core/testing';
import { RouterTestingHarness } from '@angular/router/testing';
import { of, Subject, type Observable } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import { provideReport } from '../../reporting/report-screen/test-report';
import { ClientEmployeeService } from '../client-employee-service';
import { InformationInquiry } from './information-inquiry';
import { inquiryBlocks } from './inquiry-blocks';
import { PersonalInformation } from './personal-information';
import { personalSections } from './personal-sections';
import type { ReadBlocks } from './record-blocks';

const taxBlocks = personalSections.find(({ route }) => route === 'tax')!.blocks;

describe('The fields of a W-4', () => {
  /** The captions that depend on the form; both reports write them a little differently. */
  function captions(blocks: ReadBlocks, list: string, record: Record<string, string>): string[] {
    // Runs the blocks on a single record and flattens the captions of all lines, which may be
    // fixed or a function of the record. The clean-up drops punctuation, spaces and an `s` before
    // a space, so `Allowances 1` becomes `Allowance1`. The filter keeps the captions that depend
    // on the form.
    return blocks({ [list]: [record] }, { showsPay: true, states2020: ['ARIZONA'] })
      .flatMap(({ records = [], lines }) =>
        records.flatMap((record) => (typeof lines === 'function' ? lines(record) : lines)),
      )
      .flatMap((line) => Object.values(line).map((caption) => caption!.replace(/\W|s(?= )/g, '')))
      .filter((caption) => /^(Withholding|EIC|Allow|Sec.*Allow|W4[MDO])/.test(caption));
  }

  const amounts = ['W4MultiJob', 'W4Dependents', 'W4OtherIncome', 'W4Deductions'];

  // An empty year counts as the old form, just like 2019, but a missing one gives no captions at
  // all, and neither does `never`.
  it.each<[Record<string, string>, string[]]>([
    [{ w4year: '2019' }, ['Withholding', 'EICFileStatus']],
    [{ w4year: '' }, ['Withholding', 'EICFileStatus']],
    [{ w4year: '2020' }, amounts],
    [{ w4year: 'never' }, []],
    [{}, []],
  ])('follow the year of the federal one: %j', (record, expected) => {
    expect(captions(inquiryBlocks, 'federalGovernment', record)).toEqual(expected);
    const [federal] = taxBlocks({}, { showsPay: true, states2020: [] });
    // Puts the test's record into the first tax block. The name of the list doesn't matter then,
    // hence the empty one below.
    const section = () => [{ ...federal, records: [record] }];
    expect(captions(section, '', record)).toEqual(expected);
  });

  // `ARIZONA` is in the list for 2020 and gets the four amounts. `Arizona` gets allowances, as the
  // comparison heeds capitals, and so does an empty second state. The order of the captions
  // follows the places of the states.
  it.each([
    ['ARIZONA', 'TEXAS', [...amounts, 'Allowance2', 'SecAllowance2']],
    ['Arizona', '', ['Allowance1', 'SecAllowance1', 'Allowance2', 'SecAllowance2']],
    ['TEXAS', 'ARIZONA', ['Allowance1', 'SecAllowance1', ...amounts]],
  ])('are those of each state: "%s" and "%s"', (state1, state2, expected) => {
    // The year `never` keeps the federal captions out, as the test above shows, so those of the
    // states remain.
    const states = { state1, state2, w4year: 'never' };
    expect(captions(taxBlocks, 'employeeTaxInformation', states)).toEqual(expected);
    expect(
      captions(inquiryBlocks, 'stateGovernment', states).map((caption) =>
        caption.replace('Secondary', 'Sec'),
      ),
    ).toEqual(expected);
  });
});

describe("An employee's record", () => {
  /** The list of the states with the W-4 of 2020 is still on its way. */
  async function open(
    screen: typeof PersonalInformation | typeof InformationInquiry,
    answer: (fields: object) => object,
  ) {
    provideReport(screen);
    // Nothing is emitted until a test does so, which lets it look at the page before and after the
    // list arrives.
    const states = new Subject<{ Table: { stateDesc: string }[] }>();
    const service = TestBed.inject(ClientEmployeeService);
    vi.spyOn(service, 'getSolvTax2020W4States').mockReturnValue(states);
    const ask = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
    // Answers by the fields asked for, so a test can refuse one section and fill another.
    ask.mockImplementation(
      (_, fields = {}) => of({ JSONOUT: { responseBody: answer(fields) } }) as Observable<never>,
    );
    vi.spyOn(AuthService.prototype, 'getEmployeeClientId').mockReturnValue('7001');
    const harness = await RouterTestingHarness.create();
    // Not awaited; the tests wait for a text on the page instead.
    harness.navigateByUrl('employee/31/report');
    const page = harness.fixture.nativeElement as HTMLElement;
    const button = (name: string) =>
      [...page.querySelectorAll('button')].find((one) => one.textContent.trim() === name)!;
    return { page, button, states, ask };
  }

  it('comes in sections; one that is refused leaves the others to print', async () => {
    const { page, button, states, ask } = await open(PersonalInformation, (fields) => {
      if ('otherInfo' in fields) return { errorMessage: ['Not today.'] };
      if ('addressInfo' in fields) return { errorMessage: [] };
      const record = { birthDate: '07/04/1975', payGroup: 'W', payMethod: 'D' };
      return { employeeGeneralInformation: [record], employeeEmploymentInformation: [record] };
    });
    await vi.waitFor(() => expect(page.textContent).toContain('07-04-1975'));
    // The first section can be printed although the list of states is still out. Once all sections
    // are shown, printing has to wait for it.
    expect(button('PRINT').disabled).toBe(false);
    expect(ask.mock.calls).toEqual([
      ['employeePersonalInformation', { employeeId: '31', clientId: '7001', employeeInfo: true }],
    ]);

    // Forgets the first reading, so that the calls below are those caused by `All`, which asks for
    // the first section again.
    ask.mockClear();
    button('All').click();
    await vi.waitFor(() => expect(page.textContent).toContain('Not today.'));
    // The last field of each request names its section; the ids stand before it.
    expect(ask.mock.calls.map(([, fields]) => Object.keys(fields!).at(-1))).toEqual([
      'employeeInfo',
      'employmentInfo',
      'addressInfo',
      'compensationInfo',
      'taxInfo',
      'otherInfo',
    ]);
    expect(page.textContent).toContain('W - D');
    expect(button('PRINT').disabled).toBe(true);

    // A failed list of states ends the waiting too. Printing becomes possible, with alerts for
    // what is absent, rather than staying blocked for good.
    states.error(new Error('500'));
    await vi.waitFor(() => expect(button('PRINT').disabled).toBe(false));
    expect(page.querySelectorAll('[role=alert]').length).toBe(3);
    expect(page.textContent).toContain('I-9 Form Information');
  });

  it.each([true, false])('stands on one page; it shows pay: %s', async (showsPay) => {
    // Set before the screen opens, since pay is left out or shown from the first rendering on.
    vi.spyOn(AuthService.prototype, 'getShowPayRate').mockReturnValue(showsPay);
    const { page, button, states, ask } = await open(InformationInquiry, () => ({
      employeeGeneralInformation: [{ ssn: 'XXX-XX-1234', currentPayRate: '21.50' }],
      stateGovernment: [{ state1: 'ARIZONA' }],
    }));
    await vi.waitFor(() => expect(page.textContent).toContain('XXX-XX-1234'));
    expect(page.textContent.includes('21.50')).toBe(showsPay);
    expect(page.textContent).not.toContain('Home Phone');
    // Until the list arrives, Arizona is treated as a state with the old form. Printing is blocked
    // meanwhile, as the paper would show the wrong captions.
    expect(page.textContent).toContain('Allowances 1');
    expect(button('PRINT').disabled).toBe(true);

    states.next({ Table: [{ stateDesc: 'ARIZONA' }] });
    states.complete();
    await vi.waitFor(() => expect(page.textContent).not.toContain('Allowances 1'));
    expect(button('PRINT').disabled).toBe(false);
    // The arrival of the states changes the captions without reading the record again.
    expect(ask).toHaveBeenCalledOnce();
  });
});
