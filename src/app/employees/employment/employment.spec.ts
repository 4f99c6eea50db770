/*
 * Tests the employment tab through its rendered page: what it shows, what a save sends, and what
 * becomes of typed text when the record is read again. The helper open creates the tab over spied
 * services, presses Edit and hands back the page with its tools. A test that needs a second
 * reading changes the record or the stub first and then fires actionEnded.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NEVER, of, throwError } from 'rxjs';
import { Sending } from '../../core/back-office/sending';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { MenuAccess } from '../../core/access/menu-access';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ClientEmployeeService } from '../client-employee-service';
import { Employment } from './employment';

/**
 * Both flags are off, so a test has to switch on the fields it wants to be editable.
 */
const stored = {
  employeeNumber: '7',
  clockNumber: '001',
  workShift: 'Day',
  benefitGroupCode: 'FT',
  rehireOkay: 'N',
  benefitGroupsEditable: false,
  rehireOkayEditable: false,
};

async function open({ details = {}, showsPay = true, employer = '1001' } = {}) {
  // A copy, so that a test can change the record without touching what the next test starts from.
  const record = { ...stored, ...details };
  // Counts the readings: the checksums of the first end in 1 and those of the second in 2, which
  // shows what reading a save was based on.
  let checksum = 1;
  // NEVER neither emits nor completes, so a save stays under way and a second press meets it
  // unfinished.
  const save = vi.fn(() => NEVER);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideEnglishTexts(),
      { provide: MenuAccess, useValue: { isAllowAccessSecondary: () => true } },
    ],
  });
  const authService = TestBed.inject(AuthService);
  vi.spyOn(authService, 'getShowPayRate').mockReturnValue(showsPay);
  vi.spyOn(authService, 'getClientID').mockReturnValue('1001');
  // The user's own company stays 1001, so an employer of 1002 makes the employee one of another
  // company.
  vi.spyOn(authService, 'getEmployeeClientId').mockReturnValue(employer);
  // The empty body offers no benefit groups, so a group on the page can only come from the
  // employee's own record.
  vi.spyOn(TestBed.inject(ClientAvailableCodesService), 'getBenefitGroupCodes').mockReturnValue(
    of({ JSONOUT: { responseBody: {} } }),
  );
  const service = TestBed.inject(ClientEmployeeService);
  vi.spyOn(service, 'setEmployeeEmploymentData').mockImplementation(save);
  // The reply is built at each call, so a new reading picks up changes to the record. The details
  // text is evaluated before checksum++ runs, so both checksums of one reading carry the same
  // number.
  vi.spyOn(service, 'getEmployeeEmploymentData').mockImplementation(
    () =>
      of({
        JSONOUT: {
          responseBody: {
            employmentDetailsSection: [{ ...record }],
            compensationDetailsSection: [{ currentPayRate: '17.75', payPeriod: 'Weekly' }],
            additionalCompensationDetailsSection: [
              {
                currentEmployeeDetailsChecksum: `details ${checksum}`,
                currentEmployeeCompensationChecksum: `pay ${checksum++}`,
                currentPayMethodCode: 'H',
                currentPayMethodDescription: 'Hourly',
              },
            ],
            availablePayMethods: [],
          },
        },
      }) as never,
  );
  // Has to be set before the component is created, to stand for a message left by an earlier page.
  TestBed.inject(DisplayAlertMessageService).setGlobalMessage(true, 'warning', 'Of another page');
  const fixture = TestBed.createComponent(Employment);
  fixture.componentRef.setInput('employeeId', 'E1');
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // The trimmed text must match exactly; when no button has it, the click throws and the test
  // fails.
  const press = async (name: string) => {
    [...page.querySelectorAll('button')].find((one) => one.textContent.trim() === name)!.click();
    await fixture.whenStable();
  };
  // Taken before Edit is pressed, so it is the text of the page as it is first shown.
  const opened = page.textContent;
  await press('Edit');
  return { fixture, opened, page, press, record, save, service };
}

it('does not take over the message of the page before', async () => {
  const { opened } = await open();
  // The lookahead refuses a further digit, so $17.7500 would fail here.
  expect(opened).toMatch(/\$17\.75(?!\d)/);
  expect(opened).not.toContain('Of another page');
});

const changes = { benefitGroupsEditable: true, rehireOkayEditable: true };

// Each row holds the flags, the employee's company and the expected keys. Arrays are compared in
// order, so the keys must be listed in the order they are sent.
it.each([
  [{}, '1001', ['employeeNumber', 'clockNumber']],
  [changes, '1001', ['employeeNumber', 'clockNumber', 'benefitGroupCode', 'rehireOkay']],
  // The benefit groups of a joined company aren't known.
  [changes, '1002', ['employeeNumber', 'clockNumber', 'rehireOkay']],
])('sends what may be changed (%j, at %s), once', async (details, employer, expected) => {
  const { press, save } = await open({ details, employer });
  await press('Save');
  await press('Save');
  expect(save).toHaveBeenCalledOnce();
  const [[sent]] = save.mock.calls as unknown as [[{ employmentDetailsSection: [object] }]];
  expect(Object.keys(sent.employmentDetailsSection[0])).toEqual(expected);
});

// The stubs offer neither benefit groups nor pay methods, so both values have to come from the
// record itself.
it.each([
  ['Benefit Group', 'FT'],
  ['Pay Type', 'Hourly'],
])('shows the %s that is no longer offered', async (name, text) => {
  const { page } = await open({ details: { benefitGroupsEditable: true } });
  const labels = [...page.querySelectorAll('label')];
  // The control of a label is the input tied to it, so this also fails when the two are not
  // linked.
  const { control } = labels.find(({ textContent }) => textContent.trim() === name)!;
  expect((control as HTMLInputElement).value).toBe(text);
});

it('keeps what was typed when the record changes meanwhile, and renews the rest', async () => {
  const { fixture, page, press, record, save, service } = await open();
  const [, clock] = page.querySelectorAll('input');
  clock.value = '002';
  // Setting a value from code fires no event, so the form would not notice the text without this.
  clock.dispatchEvent(new Event('input'));
  // The number was not typed over, so the save must send the new 8; the typed clock number 002
  // must outlast the reading. The checksums have to be those of reading 2.
  Object.assign(record, { employeeNumber: '8', workShift: 'Night' });
  service.actionEnded.next();
  await fixture.whenStable();
  expect(page.textContent).toContain('Night');
  await press('Save');
  expect(save).toHaveBeenCalledWith(
    expect.objectContaining({
      employmentDetailsSection: [{ employeeNumber: '8', clockNumber: '002' }],
      additionalCompensationDetailsSection: [
        {
          PayMethodCode: 'H',
          currentEmployeeDetailsChecksum: 'details 2',
          currentEmployeeCompensationChecksum: 'pay 2',
        },
      ],
    }),
  );
});

it('keeps what was typed when the record can no longer be read, and can still save it', async () => {
  const { fixture, page, press, save, service } = await open({
    details: { benefitGroupsEditable: true },
  });
  const [, clock] = page.querySelectorAll('input');
  clock.value = '002';
  clock.dispatchEvent(new Event('input'));
  // From here on a reading fails, so what is saved below rests on the first one.
  vi.mocked(service.getEmployeeEmploymentData).mockReturnValue(throwError(() => 'Gone'));
  service.actionEnded.next();
  await fixture.whenStable();
  expect(page.textContent).toContain(defaultText);
  expect(page.querySelectorAll('input')[1].value).toBe('002');
  await press('Save');
  const employmentDetailsSection = [
    { employeeNumber: '7', clockNumber: '002', benefitGroupCode: 'FT' },
  ];
  // The untouched 7 and FT are still known from the first reading, and so is the right to change
  // the benefit group.
  expect(save).toHaveBeenCalledWith(expect.objectContaining({ employmentDetailsSection }));
});

it('hides pay from those who may not see it', async () => {
  const { page } = await open({ showsPay: false });
  // Pay Period proves that the compensation is on the page, so the next check cannot pass just
  // because nothing was drawn.
  expect(page.textContent).toContain('Pay Period');
  expect(page.textContent).not.toMatch(/17\.75|Hourly Rate|Annualized|Pay Method/);
});

it('ends without a question about what another screen sends', async () => {
  const { page, press } = await open();
  // Keeps a real dialog from opening and records whether one was asked for.
  const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue(undefined);
  // Begins a sending that the tab did not start itself.
  TestBed.inject(Sending).begin();
  await press('Cancel');
  expect(confirm).not.toHaveBeenCalled();
  expect(page.querySelector('input')).toBeNull();
});
