import { EnvironmentProviders, inject, provideAppInitializer, Provider } from '@angular/core';
import { provideTranslateService } from '@ngx-translate/core';
import { SAY, WORDS } from '../ui/words';
import { I18 } from './i18';

/** The first screen waits for its texts, so that none of them jumps in late. */
export function provideTranslations(): (Provider | EnvironmentProviders)[] {
  return [
    provideTranslateService(),
    { provide: WORDS, useFactory: () => inject(I18).pageControls },
    { provide: SAY, useFactory: () => inject(I18).say },
    provideAppInitializer(() => {
      localStorage.removeItem('lang_app');
      return inject(I18).load_Login_Language('lang_app');
    }),
  ];
}
