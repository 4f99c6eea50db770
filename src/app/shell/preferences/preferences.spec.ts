import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { I18 } from '../../core/i18n/i18';
import { Phone } from '../../core/phone/phone';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { Preferences } from './preferences';

async function open(phone: Partial<Phone> = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: Phone, useValue: phone },
      { provide: DialogHandle, useValue: { close: vi.fn() } },
    ],
  });
  TestBed.inject(TranslateService).use('en');
  const fixture = TestBed.createComponent(Preferences);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  return {
    page,
    fixture,
    http: TestBed.inject(HttpTestingController),
    stored: (key: string) => TestBed.inject(LocalStorageService).getLocalStorage(key),
    close: TestBed.inject(DialogHandle).close,
    submit: () => page.querySelector('form')!.dispatchEvent(new Event('submit')),
  };
}

it('keeps the language when the back office refuses the other', async () => {
  const { page, fixture, http, stored, close, submit } = await open();
  const load = vi.spyOn(TestBed.inject(I18), 'load_ESW_Language');
  const list = page.querySelector('select')!;
  list.selectedIndex = 1;
  list.dispatchEvent(new Event('input'));
  submit();
  const refusal = { JSONOUT: { responseBody: { errorMessage: ['Not now'] } } };
  http.expectOne(({ body }) => body.JSONIN.preferredLanguage === 'SPA').flush(refusal);
  await vi.waitFor(async () => {
    await fixture.whenStable();
    expect(page.querySelector('[role=alert]')?.textContent).toContain('Not now');
  });
  expect(stored('lang_emp')).toBeNull();
  expect(load).not.toHaveBeenCalled();
  expect(close).not.toHaveBeenCalled();
  expect(page.querySelector<HTMLButtonElement>('[type=submit]')!.disabled).toBe(false);
});

it('closes when there is nothing to change', async () => {
  const { http, close, submit } = await open();
  submit();
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  http.verify();
});

const phone = (credentials: Awaited<ReturnType<Phone['getCredentials']>>): Partial<Phone> => ({
  isNative: true,
  biometricType: async () => 'FACE',
  getCredentials: async () => credentials,
});

it('leaves the sign-in by face alone until its switch is changed', async () => {
  const { fixture, stored, close, submit } = await open(phone({ username: 'ann', password: 'x' }));
  await fixture.whenStable();
  submit();
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  expect(stored('pendingBiometricSetup')).toBeNull();
});

it('marks the biometric set-up as due at the next sign-in', async () => {
  const { page, fixture, stored, submit } = await open(phone(null));
  await fixture.whenStable();
  page.querySelector<HTMLElement>('[role=switch]')!.click();
  submit();
  await vi.waitFor(() => expect(stored('pendingBiometricSetup')).toBe('1'));
  await fixture.whenStable();
  expect(page.querySelector('[role=status]')?.textContent).toContain('FACE ID');
});
