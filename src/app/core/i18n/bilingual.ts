import { Directive, inject } from '@angular/core';
import { WORDS } from '../ui/words';
import { I18 } from './i18';

/**
 * For what is there in both languages on pages that are English alone: it speaks the user's language, and
 * tells screen readers so. Add it to the `hostDirectives` of the component.
 */
@Directive({
  host: { '[lang]': 'language()' },
  providers: [{ provide: WORDS, useFactory: () => inject(I18).comp_controls }],
})
export class Bilingual {
  protected readonly language = inject(I18).language;
}
