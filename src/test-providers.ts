import { Provider, signal } from '@angular/core';
import texts from '../public/assets/i18n/en.json';
import { WORDS } from './app/core/ui/words';

/** Tests load no texts, but find the controls by their words. */
export default [{ provide: WORDS, useValue: signal(texts.Shared.Controls) }] satisfies Provider[];
