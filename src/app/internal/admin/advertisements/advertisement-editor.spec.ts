import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { defer, of, throwError, type Observable } from 'rxjs';
import { SlideService } from '../../../client-portal/slide-service';
import { provideEnglishTexts } from '../../../core/i18n/texts-stand-in';
import { AuthService } from '../../../core/session/auth-service';
import { DialogHandle } from '../../../core/ui/dialog/dialog-handle';
import { AdvertisementEditor } from './advertisement-editor';
import type { AdvertisementRecord } from './advertisement-record';

const added = { d: { successMsg: 'Added.' } };
const lost = new HttpErrorResponse({ status: 504 });
const close = vi.fn();

async function open(
  reply: (body: { dataIn: object }, key: string) => Observable<object>,
  advertisement?: AdvertisementRecord,
) {
  close.mockReset();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([]),
      provideEnglishTexts(),
      {
        provide: SlideService,
        useValue: {
          serviceCall: (...call: Parameters<typeof reply>) => defer(() => reply(...call)),
        },
      },
      { provide: DialogHandle, useValue: { close } },
    ],
  });
  const fixture = TestBed.createComponent(AdvertisementEditor);
  fixture.componentRef.setInput('portal', 'E');
  fixture.componentRef.setInput('advertisement', advertisement);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const press = async (name: string) => {
    const buttons = [...page.querySelectorAll('button')];
    buttons.find(({ textContent }) => textContent.trim() === name)?.click();
    await fixture.whenStable();
  };
  return { fixture, page, press };
}

it.each<[string, writes: object[], lists: ('new' | 'old' | 'lost')[], sent: number, told: string]>([
  ['is there', [lost], ['new'], 1, ''],
  ['is missing', [lost, added], ['old'], 2, 'was not added'],
  ['turns up later', [lost], ['lost', 'new'], 1, 'whether the advertisement was added'],
  ['is missing later', [lost, added], ['lost', 'old'], 2, 'whether the advertisement was added'],
])('a new advertisement without an answer %s', async (_, writes, lists, sent, told) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const written: object[] = [];
  const answer = (body: object): Observable<object> =>
    body === lost ? throwError(() => body) : of(body);
  const reply = ({ dataIn }: { dataIn: object }, key: string) => {
    if (key === 'updateProductAdvtData') {
      written.push(dataIn);
      return answer(writes[written.length - 1]);
    }
    const list = lists.shift();
    // The same text in the other portal is another advertisement.
    const others = [{ ...written[0], portal: 'C' }];
    const content = list === 'new' ? [...others, written[0]] : others;
    return answer(list === 'lost' ? lost : { d: { content } });
  };
  const { fixture, page, press } = await open(reply);
  fixture.componentInstance['form'].desc().value.set('Free flu shots');
  fixture.componentInstance['form'].img().value.set('ZGF0YTo=');
  await fixture.whenStable();

  await press('Preview');
  await press('Submit');
  expect(page.querySelector('[role=alert]')?.textContent ?? '').toContain(told);
  expect(close).toHaveBeenCalledTimes(told ? 0 : 1);
  if (told) {
    await press('Preview');
    await press('Submit');
    expect(close).toHaveBeenCalledOnce();
  }
  expect(written).toHaveLength(sent);
});

it('an old advertisement without an end can be edited, and what it lacks is sent back so', async () => {
  const lacking = { prodVenRef: null, sortOrder: null, menuAccessCode: null };
  const stored = { id: '7', desc: 'Free flu shots', img: 'ZGF0YTo=', url: '', ...lacking };
  const written = vi.fn((_: { dataIn: object }) => of(added));
  const { press } = await open(written, {
    ...stored,
    startDate: '2015-01-02',
    endDate: null,
    history: null,
  });
  TestBed.inject(AuthService).setLoggedInName('ada');
  await press('Preview');
  await press('Submit');
  const dates = { startDate: '01/02/2015', endDate: '' };
  expect(written.mock.lastCall?.[0].dataIn).toMatchObject({ ...stored, ...dates, history: 'ada' });
});
