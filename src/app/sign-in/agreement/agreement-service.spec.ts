/*
 * Checks that consent is remembered per user within one browser and that the stored value doesn't
 * reveal who agreed.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { AgreementService } from './agreement-service';

it('asks each user of a browser once, and keeps no name', () => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideTranslateService()],
  });
  const agreement = TestBed.inject(AgreementService);
  const isAsked = (userId: string) => {
    TestBed.inject(AuthService).setExternalLoggedInUser(userId);
    return agreement.getCheckForAgreement();
  };
  // Clara is still asked after Emma has agreed, which a single flag for the whole browser would
  // fail.
  for (const userId of ['emma', 'clara']) {
    expect(isAsked(userId)).toBe(true);
    agreement.storeUserConsent();
  }
  expect([isAsked('emma'), isAsked('clara'), isAsked('paul')]).toEqual([false, false, true]);
  const kept = TestBed.inject(LocalStorageService).getLocalStorage('userConsent');
  // Looks at the raw stored text, so a readable name would be found wherever it stood in the
  // value.
  expect(kept).not.toMatch(/emma|clara/);
});
