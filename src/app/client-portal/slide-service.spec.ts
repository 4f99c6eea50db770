import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { AuthService } from '../core/session/auth-service';
import { SlideService } from './slide-service';

it('shows the advertisements that the user may see, in their order', () => {
  const open = { menuAccessCode: '', sortOrder: '10' };
  const finFit = { menuAccessCode: 'CUS_ESW_FINFIT', sortOrder: '9' };
  const lacking = { menuAccessCode: 'HSASUB', sortOrder: 2 };
  const plain = vi.spyOn(TestBed.inject(BackOffice), 'plain');
  const auth = TestBed.inject(AuthService);
  auth.setUserType('E');
  const shown = (...content: object[]) => {
    plain.mockReturnValueOnce(of({ d: { content } }));
    auth.cachesDropped.next();
    const slides = vi.fn();
    TestBed.inject(SlideService).getSlides().subscribe(slides);
    return slides.mock.lastCall![0];
  };
  expect(shown(open, lacking, finFit)).toMatchObject([open]);
  auth.setESWFinFitEnabledFlag(true);
  expect(shown(open, lacking, finFit)).toMatchObject([finFit, open]);
  auth.setMenuData({ menuAccessServices: [{ menuAccessCode: 'HSASUB' }] });
  expect(shown(open, lacking, finFit)).toMatchObject([lacking, finFit, open]);

  const uncoded = [open, { menuAccessCode: '', sortOrder: 1 }];
  expect(shown(...uncoded)).toMatchObject(uncoded);
});
