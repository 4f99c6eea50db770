import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import sharedEnglish from '../../../../public/assets/i18n/en.json';
import sharedSpanish from '../../../../public/assets/i18n/es.json';
import clientEnglish from '../../../../public/assets/i18n/client/en.json';
import clientSpanish from '../../../../public/assets/i18n/client/es.json';
import employeeEnglish from '../../../../public/assets/i18n/employee/en.json';
import employeeSpanish from '../../../../public/assets/i18n/employee/es.json';
import internalEnglish from '../../../../public/assets/i18n/internal/en.json';
import internalSpanish from '../../../../public/assets/i18n/internal/es.json';
import onboardingEnglish from '../../../../public/assets/i18n/onboarding/en.json';
import onboardingSpanish from '../../../../public/assets/i18n/onboarding/es.json';
import { LocalStorageService } from '../storage/local-storage-service';
import { I18 } from './i18';

describe('I18', () => {
  let i18: I18;
  let http: HttpTestingController;
  let browserLanguage: string;

  beforeEach(() => {
    vi.spyOn(navigator, 'language', 'get').mockImplementation(() => browserLanguage);
    vi.spyOn(navigator, 'languages', 'get').mockImplementation(() => [browserLanguage]);
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), provideHttpClientTesting()],
    });
    i18 = TestBed.inject(I18);
    http = TestBed.inject(HttpTestingController);
  });

  function answer(name: string, security: string) {
    http
      .expectOne(`assets/i18n/${name}.json`)
      .flush({ Shared: { Footer: { navigations: { txt_sec: security } } } });
  }

  it.each([
    ['es-MX', null, 'es'],
    ['fr', null, 'en'],
    ['en-US', 'es', 'es'],
    ['es', 'en', 'en'],
  ])('with a browser in %s and the choice %s shows %s', async (browser, stored, expected) => {
    browserLanguage = browser;
    if (stored) TestBed.inject(LocalStorageService).setLocalStorage('lang_app', stored);

    const loaded = i18.load_Login_Language('lang_app');
    answer(expected, 'text');
    await loaded;

    expect(i18.comp_footer().txt_sec).toBe('text');
    expect(i18.language()).toBe(expected);
  });

  it('says the texts of shared pages in Spanish to employees alone', async () => {
    browserLanguage = 'es';
    const load = async (portal: 'load_ESW_Language' | 'load_CSW_Language') => {
      const loaded = i18[portal]('none');
      for (const file of http.match(() => true)) {
        const isForEmployees = file.request.url.includes('employee');
        file.flush(isForEmployees ? { Phrases: { 'Hello {{name}}.': 'Hola, {{name}}.' } } : {});
      }
      await loaded;
      return [i18.say('Hello {{name}}.', { name: 'Ana' }), i18.say('Bye')];
    };
    expect(await load('load_ESW_Language')).toEqual(['Hola, Ana.', 'Bye']);
    expect(await load('load_CSW_Language')).toEqual(['Hello Ana.', 'Bye']);
  });

  it('keeps the language that was asked for last', async () => {
    const storage = TestBed.inject(LocalStorageService);
    storage.setLocalStorage('lang_app', 'es');
    const spanish = i18.load_Login_Language('lang_app');
    storage.setLocalStorage('lang_app', 'en');
    const english = i18.load_Login_Language('lang_app');
    answer('en', 'Security');
    answer('es', 'Seguridad');
    await Promise.all([spanish, english]);
    expect(i18.comp_footer().txt_sec).toBe('Security');
  });

  it('asks again for a file that could not be read, at once and at the next use', async () => {
    vi.useFakeTimers();
    browserLanguage = 'en';
    const fail = async () => {
      http.expectOne('assets/i18n/en.json').flush('', { status: 500, statusText: 'no' });
      await vi.advanceTimersByTimeAsync(500);
    };
    const failed = expect(i18.load_Login_Language('lang_app')).rejects.toThrow('i18n/en.json');
    for (let time = 0; time < 3; time++) await fail();
    await failed;
    expect(`${i18.comp_chng_pwd().input_label.txt_u}`).toBe('');

    const loaded = i18.load_Login_Language('lang_app');
    await fail();
    answer('en', 'Security');
    await loaded;
    expect(i18.comp_footer().txt_sec).toBe('Security');
    vi.useRealTimers();
  });
});

it.each([
  ['shared', sharedEnglish, sharedSpanish],
  ['client', clientEnglish, clientSpanish],
  ['employee', employeeEnglish, employeeSpanish],
  ['internal', internalEnglish, internalSpanish],
  ['onboarding', onboardingEnglish, onboardingSpanish],
])('has every %s text in both languages', (_, english, spanish) => {
  // The English of the others stands where they are shown.
  const inBoth = paths(spanish).filter((path) => !/^\.(Phrases|Library)\b/.test(path));
  expect(inBoth).toEqual(paths(english));
});

function paths(texts: unknown, path = ''): string[] {
  if (typeof texts !== 'object' || !texts) return [path];
  return Object.entries(texts)
    .flatMap(([name, inner]) => paths(inner, `${path}.${name}`))
    .sort();
}
