import { inject, provideEnvironmentInitializer } from '@angular/core';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import client from '../../../texts/client/en.json';
import employee from '../../../texts/employee/en.json';
import shared from '../../../texts/en.json';

/** For tests of screens that take their texts from the translations. */
export function provideEnglishTexts() {
  return [
    provideTranslateService(),
    provideEnvironmentInitializer(() => {
      const translate = inject(TranslateService);
      translate.setTranslation('en', shared);
      translate.setTranslation('en', client, true);
      translate.setTranslation('en', employee, true);
      translate.use('en');
    }),
  ];
}
