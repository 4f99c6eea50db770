import { EnvironmentProviders, inject, provideAppInitializer, Provider } from '@angular/core';
import { provideTranslateService } from '@ngx-translate/core';
import { LocalStorageService } from '../storage/local-storage-service';
import { SAY, WORDS } from '../ui/words';
import { I18 } from './i18';

/** The first screen waits for its texts, so that none of them jumps in late. */
export function provideTranslations(): (Provider | EnvironmentProviders)[] {
  return [
    provideTranslateService(),
    { provide: WORDS, useFactory: () => inject(I18).pageControls },
    { provide: SAY, useFactory: () => inject(I18).say },
    provideAppInitializer(async () => {
      const [i18, storage] = [inject(I18), inject(LocalStorageService)];
      localStorage.removeItem('lang_app');
      try {
        await i18.load_Login_Language('lang_app');
      } catch {
        // The Spanish texts are missing; the English ones are part of the program.
        storage.setLocalStorage('lang_app', 'en');
        await i18.load_Login_Language('lang_app');
      }
    }),
  ];
}
