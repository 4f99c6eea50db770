/*
 * Checks that a page sends its request only when the user holds the right for it. Each case draws
 * the same page twice, first with the other right alone and then with both, and counts the
 * requests caught by the testing backend.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import { WORDS } from '../core/ui/words';
import { Hollark } from './hollark/hollark';
import { WorkersCompAndSafety } from './workers-comp/workers-comp-and-safety';

it.each<[moduleCode: string, page: Type<unknown>, right: string, otherRight: string]>([
  ['HOLLARKHDR', Hollark, 'DOTNETGETPRODUCTS', 'DOTNETGETDISCOUNTS'],
  [
    'WORKERSCOMPENSATIONHDR',
    WorkersCompAndSafety,
    'DOTNETGETWCCOMPCLAIMS',
    'DOTNETGETWCSTATEFORMS',
  ],
])('of %s, only what the user may see is asked for', (moduleCode, page, right, otherRight) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      { provide: WORDS, useValue: signal({}) },
    ],
  });
  // The menu data must be set before the page is created, so that the page starts with these
  // rights.
  const requestsWith = (...moduleMenuAccessCodes: string[]) => {
    TestBed.inject(AuthService).setMenuData({
      menuModuleLayout: [{ moduleCode, moduleMenuAccessCodes }],
    });
    TestBed.createComponent(page).detectChanges();
    TestBed.tick();
    // match also removes what it returns from the open requests, so the second call doesn't count
    // those of the first again.
    return TestBed.inject(HttpTestingController).match(() => true).length;
  };
  expect(requestsWith(otherRight)).toBe(0);
  expect(requestsWith(right, otherRight)).toBe(1);
});
