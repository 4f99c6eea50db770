/*
 * Works the editor through its buttons against an imitated back office and looks at what is sent.
 * The three cases are a new advertisement whose answer is lost, a record that somebody else has
 * changed meanwhile, and an old record with gaps. The helper hands the readings of the list out
 * one by one, and each test goes through Preview to Submit.
 */
import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { defer, of, throwError, type Observable } from 'rxjs';
import { SlideService } from '../../../client-portal/slide-service';
import { provideEnglishTexts } from '../../../core/i18n/test-texts';
import { AuthService } from '../../../core/session/auth-service';
import { DialogHandle } from '../../../core/ui/dialog/dialog-handle';
import { AdvertisementEditor } from './advertisement-editor';
import type { AdvertisementRecord } from './advertisement-record';
import { advertisementList } from './advertisement-service';

const added = { d: { successMsg: 'Added.' } };
const stored = { id: '7', portal: 'E', desc: 'Free flu shots', img: 'ZGF0YTo=', url: '' } as const;
/**
 * Shared by the tests, so open resets it; otherwise the calls of one test would count in the next.
 */
const close = vi.fn();

/** Each reading of the list takes the next one; the last one stays. */
async function open(
  write: (body: { dataIn: object }) => Observable<object>,
  lists: AdvertisementRecord[][],
  id?: string,
) {
  close.mockReset();
  // With [[stored], [theirs]] the first reading takes stored off the front, and all later ones get
  // theirs.
  const read = () => of({ d: { content: lists.length > 1 ? lists.shift() : lists[0] } });
  // With defer the answer is chosen on subscribing, so a call that nobody subscribes to uses up no
  // list, and each subscription is a reading of its own.
  const serviceCall = (body: { dataIn: object }, key: string) =>
    defer(() => (key === 'updateProductAdvtData' ? write(body) : read()));
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([]),
      provideEnglishTexts(),
      { provide: SlideService, useValue: { serviceCall } },
      { provide: DialogHandle, useValue: { close } },
    ],
  });
  // The list injects its service and so needs an injection context. The tick runs pending effects
  // before the editor is made.
  const list = TestBed.runInInjectionContext(advertisementList);
  TestBed.tick();
  const fixture = TestBed.createComponent(AdvertisementEditor);
  fixture.componentRef.setInput('list', list);
  fixture.componentRef.setInput('portal', 'E');
  fixture.componentRef.setInput('id', id);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // Looks the button up on each call, as a new state of the page may have replaced it.
  const button = (name: string) =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name);
  const press = async (name: string) => {
    await fixture.whenStable();
    button(name)!.click();
    await fixture.whenStable();
  };
  const isTold = (text: string) =>
    vi.waitFor(() => expect(page.querySelector('[role=alert]')?.textContent).toContain(text));
  // The form is protected; the brackets let the test reach it all the same.
  return { form: fixture.componentInstance['form'], button, press, isTold };
}

it('a new advertisement without an answer is sent once, and found', async () => {
  // A gateway timeout leaves it open whether the record was stored, so sending again could make a
  // second one.
  const write = vi.fn(() => throwError(() => new HttpErrorResponse({ status: 504 })));
  const older = { ...stored, id: '6' };
  // The same text in the other portal is another advertisement.
  const other = { ...stored, id: '8', portal: 'C' } as const;
  // Record 6 equals the new one in all but its id, and 8 differs in the portal. Neither may pass
  // for it: only 7, in the last reading, counts as found.
  const lists = [[], [older], [older, other], [older, other, stored]];
  const { form, button, press, isTold } = await open(write, lists);
  form.desc().value.set(stored.desc);
  form.img().value.set(stored.img);
  await press('Preview');
  await press('Submit');
  await isTold('There was no answer');
  expect(button('Submit')!.disabled).toBe(true);
  await press('Look again');
  expect(close).toHaveBeenCalledOnce();
  expect(write).toHaveBeenCalledOnce();
});

it('an advertisement that somebody else has changed is replaced once that is told', async () => {
  // Differs from the stored record in desc, which the user changes too, and in menuAccessCode,
  // which the user leaves alone. What is sent in the end has the user's text and the other's
  // "SHOTS".
  const theirs = { ...stored, desc: 'No flu shots', menuAccessCode: 'SHOTS' };
  const write = vi.fn((_: { dataIn: object }) => of(added));
  const { form, press, isTold } = await open(write, [[stored], [theirs]], '7');
  form.desc().value.set('Cheap flu shots');
  await press('Preview');
  await press('Submit');
  await isTold('No flu shots');
  // The first Submit only reads again, finds the clash and stops. The second one writes, as the
  // clash has been told by then.
  expect(write).not.toHaveBeenCalled();
  await press('Preview');
  await press('Submit');
  expect(write.mock.lastCall?.[0].dataIn).toMatchObject({ ...theirs, desc: 'Cheap flu shots' });
});

it('an old advertisement without an end can be edited, and what it lacks is sent back so', async () => {
  // These have to go back as null, not as the empty texts that stand in the form.
  const lacking = { prodVenRef: null, sortOrder: null, menuAccessCode: null };
  const old = { startDate: '2015-01-02', endDate: null, history: null };
  const write = vi.fn((_: { dataIn: object }) => of(added));
  const { press } = await open(write, [[{ ...stored, ...lacking, ...old }]], '7');
  // The editor has read its user name by now. The history still gets "ada", because the service
  // asks for the name when it writes.
  TestBed.inject(AuthService).setLoggedInName('ada');
  await press('Preview');
  await press('Submit');
  // The dates change their form on the way: "2015-01-02" goes out as "01/02/2015", and the missing
  // end as an empty text.
  const dates = { startDate: '01/02/2015', endDate: '' };
  expect(write.mock.lastCall?.[0].dataIn).toMatchObject({
    ...stored,
    ...lacking,
    ...dates,
    history: 'ada',
  });
});
