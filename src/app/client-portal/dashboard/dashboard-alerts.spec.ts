/*
 * Checks that the dashboard's alert bar offers both the first heading and the way to all alerts,
 * using a faked back office and a watched `Dialog`.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { Dialog } from '../../core/ui/dialog/dialog';
import { DashboardAlerts } from './dashboard-alerts';

it('leads to an alert without a heading, too', async () => {
  // One alert has only an encoded body, one only a heading, and the last has nothing and must
  // vanish.
  const alertMsgs = [{ messageDetail: 'Closed%20on%20Friday.' }, { message: 'Taxes' }, {}];
  const envelope = () => of({ JSONOUT: { responseBody: { alertMsgs } } });
  TestBed.configureTestingModule({
    providers: [provideEnglishTexts(), { provide: BackOffice, useValue: { envelope } }],
  });
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue({} as never);
  const fixture = TestBed.createComponent(DashboardAlerts);
  fixture.componentRef.setInput('callType', 'ClMrkNws');
  await fixture.whenStable();
  // The heading's button comes first in the template, the one for all alerts second.
  const [first, all] = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  expect(first.textContent).toBe('Taxes');
  all.click();
  // An array must match in length too, so this also proves that the empty alert is gone.
  const items = [{ body: 'Closed on Friday.' }, { title: 'Taxes' }];
  expect(open.mock.lastCall![1]).toMatchObject({ inputs: { items } });
});
