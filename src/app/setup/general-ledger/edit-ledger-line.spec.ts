/*
 * Tests EditLedgerLine against a mocked HTTP backend. The open helper creates the component,
 * answers its first read of the ledger and returns the means to answer later requests one by one.
 * Two tests have a save refused and the ledger read again with other lines in it; the last has a
 * second read supply the accounting systems that the first one lacked. The answers have to be
 * given in the order in which the component asks.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { EditLedgerLine } from './edit-ledger-line';
import { wholeLedger } from './general-ledger-service';
import { ledgerTabs, type LedgerLine } from './ledger-tabs';

/**
 * Depends on the order of ledgerTabs, whose first two entries are taken here.
 */
const [system, earnings] = ledgerTabs;
/**
 * The codes become lines in the order given, each with format 61. The order matters, because a
 * line is sent with its position.
 */
const formats = (recordChecksum: string, ...codes: string[]) => ({
  companyGeneralLedgerCodes: [
    {
      recordChecksum,
      accountingSystemDescription: 'Generic',
      companyOffsetAccount: '1000',
      earningCodeFormats: codes.map((earningCode) => ({ earningCode, earningCodeFormat: '61' })),
    },
  ],
});

beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title', close: vi.fn() } },
    ],
  }),
);

async function open(tab: typeof system, line: LedgerLine, read: object) {
  const http = TestBed.inject(HttpTestingController);
  const ledger = TestBed.runInInjectionContext(wholeLedger);
  const fixture = TestBed.createComponent(EditLedgerLine);
  Object.entries({ tab, ledger, line }).forEach(([name, value]) =>
    fixture.componentRef.setInput(name, value),
  );
  fixture.detectChanges();
  const answer = async (key: EndpointKey, responseBody: object) => {
    // Retries until exactly one request to the endpoint is open. Matching takes it off the list,
    // so a later call with the same key finds the next request.
    const call = await vi.waitFor(() => http.expectOne(endpointUrl(key)));
    call.flush({ JSONOUT: { responseBody } });
    // Hands back what was sent, so that a test can check it after the answer.
    return call.request.body.JSONIN;
  };
  await answer('clientSetupGetGLAccSysDetails', read);
  const element = fixture.nativeElement as HTMLElement;
  // Looks the inputs up at each call, to get those that are on the page by then.
  const fields = () => [...element.querySelectorAll('input')];
  const send = element.querySelector<HTMLButtonElement>('[type=submit]')!;
  const isReady = () => vi.waitFor(() => expect(send.disabled).toBe(false));
  await isReady();
  return { answer, fields, send, isReady };
}

it('sends a refused change again for the place that its line has meanwhile', async () => {
  const line = { code: 'OT', name: 'OT', format: '61' };
  const { answer, fields, send, isReady } = await open(earnings, line, formats('old', 'OT'));
  const [format] = fields();
  format.value = '62';
  // Setting the value from code raises no event, so without this one the form wouldn't notice the
  // change.
  format.dispatchEvent(new Event('input'));
  send.click();
  const sent = await answer('clientSetupSetGLAccSysDetails', { errorMessage: ['Changed.'] });
  // OT is the only line so far, hence the ID 0.
  expect(sent).toMatchObject({ recordChecksum: 'old', earningCodeFormats: [{ ID: 0 }] });

  // BON now comes first, which moves OT from 0 to 1, and the checksum is a new one.
  await answer('clientSetupGetGLAccSysDetails', formats('new', 'BON', 'OT'));
  await isReady();
  // Nothing is typed in between, so the 62 has to survive the second read.
  send.click();
  expect(await answer('clientSetupSetGLAccSysDetails', {})).toMatchObject({
    recordChecksum: 'new',
    earningCodeFormats: [{ ID: 1, earningCode: 'OT', earningCodeFormat: '62' }],
  });
});

it('does not bring back a line that somebody else has deleted', async () => {
  const line = { code: 'OT', name: 'OT', format: '61' };
  const { answer, fields, send } = await open(earnings, line, formats('old', 'BON', 'OT'));
  send.click();
  await answer('clientSetupSetGLAccSysDetails', { errorMessage: ['Changed.'] });
  await answer('clientSetupGetGLAccSysDetails', formats('new', 'BON'));
  // Waits for the fields to be usable again. Waiting for the button, as isReady does, would fail,
  // since it stays disabled here.
  await vi.waitFor(() => expect(fields()[0].closest('[inert]')).toBeNull());
  // With OT gone from the ledger there is nothing to save to, yet the field still shows its
  // format.
  expect([send.disabled, fields()[0].value]).toEqual([true, '61']);
});

// Each row gives the one system on offer, then the value and placeholder expected. The line holds
// Generic, so it is selected when offered; with only Other on offer, the field stays empty and the
// placeholder says why.
it.each([
  ['Generic', 'Generic', ''],
  ['Other', '', 'Generic is no longer available'],
])('asks for the accounting systems where the ledger came without: %s', async (name, ...shown) => {
  const line = { code: '', name: 'Generic', format: '1000' };
  // This reply lists no available systems, which leads to the second request to the same endpoint.
  const { answer, fields } = await open(system, line, formats('old'));
  const systems = [{ accountingSystemCode: 'GE', accountingSystemDescription: name }];
  const asked = await answer('clientSetupGetGLAccSysDetails', {
    availableAccountingSystems: systems,
  });
  expect(asked).toMatchObject({ requestType: system.requestType });
  await vi.waitFor(() => {
    const [{ value, placeholder }] = fields();
    expect([value, placeholder]).toEqual(shown);
  });
});
