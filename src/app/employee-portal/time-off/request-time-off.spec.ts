/*
 * Drives the request dialog with faked replies, above all where sending gets no proper answer.
 * `submitRequest` fills in eight hours for one day and submits them. The tests then reply to the
 * calls in the order in which the dialog makes them: the planned list, the request itself and,
 * after a failure, the planned list once more. By comparing the two lists the dialog can find out
 * whether the request has arrived.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { endpointUrl } from '../../core/settings';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { SelectBox } from '../../core/ui/select-box/select-box';
import type { RequestType } from './employee-compensation-pto-service';
import { RequestTimeOff } from './request-time-off';

const day = '06/10/2026';
/**
 * The submitted request as the planned list would show it, with the same code, day and total.
 */
const sent = {
  absenceCode: 'V1',
  leaveStartDate: day,
  leaveEndDate: day,
  leaveRequestTotalHours: '8.00',
  leaveRequestId: 'LR 7',
};
/**
 * Equal in all but its id. It is in the list before sending, so it must not be taken for the new
 * request.
 */
const older = { ...sent, leaveRequestId: 'LR 6' };
/**
 * Has the new id but only four hours, so it is another request for the same day.
 */
const shorter = { ...sent, leaveRequestTotalHours: '4.00' };
const planned =
  (...PlannedTimeOffStatus: object[]) =>
  (request: TestRequest) =>
    request.flush({ JSONOUT: { responseBody: { PlannedTimeOffStatus } } });

/** Fills in a request for eight hours, and submits it. */
async function submitRequest() {
  const handle = {
    titleId: '',
    close: vi.fn(),
    dismiss: vi.fn(),
    // Rejects unless the component puts its own function in its place, which the test about
    // leaving relies on.
    canLeave: (): Promise<boolean> => Promise.reject(),
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
      { provide: DialogHandle, useValue: handle },
    ],
  });
  document.documentElement.lang = 'en';
  const fixture = TestBed.createComponent(RequestTimeOff);
  const type = { absenceCode: 'V1', maxDaysPrior: '', minHours: '', maxHours: '' } as RequestType;
  fixture.componentRef.setInput('timeOffData', [type]);
  const request = fixture.componentInstance;
  // The signals are set directly, without the select box and the date fields. The box for the
  // hours of the day is looked up only after the rendering that follows.
  request['type'].set(type);
  request['start'].set({ year: 2026, month: 6, day: 10 });
  request['end'].set({ year: 2026, month: 6, day: 10 });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const hours = page.querySelector<HTMLInputElement>(`[aria-label$="${day}"]`)!;
  hours.value = '8';
  // Setting a value from code fires no event, so the component learns of the 8 only through this
  // one.
  hours.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  const button = (text: string) =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === text);
  button('Submit')!.click();
  return { fixture, request, handle, button };
}

/**
 * The calls go out asynchronously, so the lookup is repeated until it finds exactly one. A call
 * that was found no longer counts as open, which allows waiting for the same endpoint again later.
 */
function call(key: EndpointKey) {
  return vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(endpointUrl(key)));
}

it('tells types of one name apart by what they differ in', async () => {
  const { fixture, request } = await submitRequest();
  const type = (ptoType: string, absenceCode: string, absenceCodeReason = 'Sick') =>
    ({ ptoTypeDescription: 'Paid', absenceCodeReason, ptoType, absenceCode }) as RequestType;
  // The first two differ in their absence code, so that is added to the name. The last two share
  // the code J, and the `ptoType` has to tell them apart.
  const types = [type('A', 'S1'), type('A', 'S2'), type('A', 'J', 'Jury'), type('B', 'J', 'Jury')];
  fixture.componentRef.setInput('timeOffData', types);
  expect(request['options']().map(({ text }) => text)).toEqual([
    'Paid - Sick (S1)',
    'Paid - Sick (S2)',
    'Paid - Jury (A)',
    'Paid - Jury (B)',
  ]);
});

it('keeps what is filled in when the type that is ticked is chosen once more', async () => {
  const { fixture, request } = await submitRequest();
  const select = fixture.debugElement.query(By.directive(SelectBox));
  select.triggerEventHandler('picked', request['type']());
  // The eight hours would be gone if picking the same type had reset the entries.
  expect(request['total']()).toBe(8);
});

it('can be left while it is sent, after a question that tells so', async () => {
  const { handle, button } = await submitRequest();
  planned(older)(await call('clientEmployeeGetRequestTimeOffPlanned'));
  // Deliberately left without a reply, so that the request is still under way when the dialog is
  // to be left.
  await call('clientEmployeeSetRequestTimeOff');
  const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Leave');
  TestBed.tick();
  expect(button('Cancel')!.disabled).toBe(false);
  expect(await handle.canLeave()).toBe(true);
  expect(confirm.mock.calls).toMatchObject([[{ title: 'Your changes are being saved' }]]);
});

// After a 504 it is open whether the request has arrived. If the list has it, the dialog closes
// with its id; if not, submitting stays blocked and the user can look again. A 500 counts as
// failed, and the request may be submitted once more.
it.each([
  ['is among the planned', 504, [sent, older], 'LR 7', false],
  ['is not, but an older one of the same day', 504, [older], undefined, false],
  ['is not, but another of the same day', 504, [shorter, older], undefined, false],
  ['is not, as the back office has failed', 500, [older], undefined, true],
])('a request without an answer %s', async (_, status, list, closedWith, canSubmit) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { fixture, request, handle, button } = await submitRequest();
  planned(older)(await call('clientEmployeeGetRequestTimeOffPlanned'));
  (await call('clientEmployeeSetRequestTimeOff')).flush('', { status, statusText: 'Failed' });
  planned(...list)(await call('clientEmployeeGetRequestTimeOffPlanned'));
  await vi.waitFor(() => expect(request['saving'].isSaving()).toBe(false));
  await fixture.whenStable();
  // Flattened, the calls are the list of ids passed to `close`, and empty if the dialog stayed
  // open.
  expect(handle.close.mock.calls.flat()).toEqual(closedWith ? [closedWith] : []);
  if (closedWith) return;
  expect(button('Submit')!.disabled).toBe(!canSubmit);
  if (canSubmit) return;
  // It isn't sent twice: the user looks again.
  button('Look again')!.click();
  planned(sent)(await call('clientEmployeeGetRequestTimeOffPlanned'));
  await vi.waitFor(() => expect(handle.close).toHaveBeenCalledWith('LR 7'));
  // Fails if a call is still open, and so proves that looking again didn't send the request a
  // second time.
  TestBed.inject(HttpTestingController).verify();
});
