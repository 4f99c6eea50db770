import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { defaultText } from '../../../core/messages/display-alert-message-service';
import { endpointUrl } from '../../../core/settings';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { LayoutChoice, noLayout } from './layout-choice';

async function settle() {
  for (let turn = 0; turn < 2; turn++) {
    TestBed.tick();
    await new Promise((done) => setTimeout(done));
  }
}

const warned = { timeSheetPrecheckWarning: [{ precheckWarning: 'Hours will be replaced.' }] };

it.each<[string, object, boolean, string[] | undefined]>([
  ['takes a layout', {}, true, undefined],
  ['takes a layout beside an information', { responseInfo: 'Closed on Monday.' }, true, undefined],
  ['asks before it takes one', warned, true, ['Continue', 'Cancel']],
  ['takes none after a refusal', { errorMessage: ['No.'] }, false, ['Cancel']],
])('%s, and does so for each file', async (_, responseBody, isTaken, buttons) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  const confirm = vi
    .spyOn(TestBed.inject(Dialog), 'confirm')
    .mockImplementation(async (question) => question.buttons?.[0]);
  const fixture = TestBed.createComponent(LayoutChoice);
  const layout = { ...noLayout, timeSheetImportLayoutCode: 'STD' };
  fixture.componentRef.setInput('layouts', [layout]);
  const taken = vi.fn();
  fixture.componentInstance.layoutChange.subscribe(taken);
  for (let file = 1; file <= (isTaken ? 2 : 1); file++) {
    if (file > 1) fixture.componentInstance.preCheck.reload();
    await settle();
    const http = TestBed.inject(HttpTestingController);
    const asked = http.expectOne(endpointUrl('clientPayrollTSImportPreCheckWarning'));
    expect(taken).toHaveBeenLastCalledWith(undefined);
    asked.flush({ JSONOUT: { responseBody } });
    await settle();
    expect(taken).toHaveBeenLastCalledWith(isTaken ? layout : undefined);
    expect(confirm).toHaveBeenCalledTimes(buttons ? file : 0);
  }
  if (buttons) expect(confirm).toHaveBeenLastCalledWith(expect.objectContaining({ buttons }));
});

it('asks once more before an import only where the warning is another one by then', async () => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Continue');
  const fixture = TestBed.createComponent(LayoutChoice);
  fixture.componentRef.setInput('layouts', [{ ...noLayout, timeSheetImportLayoutCode: 'STD' }]);
  const next = () =>
    TestBed.inject(HttpTestingController).expectOne(
      endpointUrl('clientPayrollTSImportPreCheckWarning'),
    );
  const answer = (responseBody: object) => next().flush({ JSONOUT: { responseBody } });
  await settle();
  answer(warned);
  await settle();
  const press = (reply: () => void) => {
    const agreeing = fixture.componentInstance.isStillAgreed();
    reply();
    return agreeing;
  };
  expect(await press(() => answer(warned))).toBe(true);
  expect(confirm).toHaveBeenCalledTimes(1);

  const others = { timeSheetPrecheckWarning: [{ precheckWarning: 'Bonuses, too.' }] };
  confirm.mockResolvedValueOnce('Cancel');
  expect(await press(() => answer(others))).toBe(false);
  expect(await press(() => answer(others))).toBe(true);
  expect(await press(() => answer(others))).toBe(true);
  expect(confirm).toHaveBeenCalledTimes(3);

  // Nobody knows then what would be replaced.
  await expect(press(() => answer({ errorMessage: ['Closed.'] }))).rejects.toThrow('Closed.');
  const lost = press(() => next().flush('', { status: 504, statusText: 'Timeout' }));
  await expect(lost).rejects.toThrow(defaultText);

  const left = press(() => {
    fixture.destroy();
    answer(warned);
  });
  expect(await left).toBe(false);
  expect(confirm).toHaveBeenCalledTimes(3);
});
