import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import sharedEnglish from '../../../texts/en.json';
import sharedSpanish from '../../../texts/es.json';
import clientEnglish from '../../../texts/client/en.json';
import clientSpanish from '../../../texts/client/es.json';
import employeeEnglish from '../../../texts/employee/en.json';
import employeeSpanish from '../../../texts/employee/es.json';
import registrationEnglish from '../../../texts/registration/en.json';
import registrationSpanish from '../../../texts/registration/es.json';
import { LocalStorageService } from '../storage/local-storage-service';
import { I18 } from './i18';

describe('I18', () => {
  let i18: I18;
  let browserLanguage: string;

  beforeEach(() => {
    vi.spyOn(navigator, 'language', 'get').mockImplementation(() => browserLanguage);
    vi.spyOn(navigator, 'languages', 'get').mockImplementation(() => [browserLanguage]);
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    i18 = TestBed.inject(I18);
  });

  it.each([
    ['es-MX', null, 'es'],
    ['fr', null, 'en'],
    ['en-US', 'es', 'es'],
    ['es', 'en', 'en'],
  ])('with a browser in %s and the choice %s shows %s', async (browser, stored, expected) => {
    browserLanguage = browser;
    if (stored) TestBed.inject(LocalStorageService).setLocalStorage('lang_app', stored);

    await i18.load_Login_Language('lang_app');

    expect(i18.comp_footer().txt_sec).toBe(expected === 'es' ? 'Seguridad' : 'Security');
    expect(i18.language()).toBe(expected);
  });

  it('says the texts of shared pages in Spanish to employees alone', async () => {
    browserLanguage = 'es';
    const sayIn = async (portal: 'load_ESW_Language' | 'load_CSW_Language') => {
      await i18[portal]('none');
      return [i18.say('Preparing {{title}}...', { title: 'W-2' }), i18.say('Bye')];
    };
    expect(await sayIn('load_ESW_Language')).toEqual(['Preparando W-2...', 'Bye']);
    expect(await sayIn('load_CSW_Language')).toEqual(['Preparing W-2...', 'Bye']);
  });

  it('shows nothing in place of texts that have not come yet', () => {
    expect(`${i18.comp_chng_pwd().input_label.txt_u}`).toBe('');
  });

  it('keeps the language that was asked for last', async () => {
    const storage = TestBed.inject(LocalStorageService);
    storage.setLocalStorage('lang_app', 'es');
    const spanish = i18.load_Login_Language('lang_app');
    storage.setLocalStorage('lang_app', 'en');
    const english = i18.load_Login_Language('lang_app');
    await Promise.all([spanish, english]);
    expect(i18.comp_footer().txt_sec).toBe('Security');
  });
});

it.each([
  ['shared', sharedEnglish, sharedSpanish],
  ['registration', registrationEnglish, registrationSpanish],
  ['client', clientEnglish, clientSpanish],
  ['employee', employeeEnglish, employeeSpanish],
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
