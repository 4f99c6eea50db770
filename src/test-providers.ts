import { Provider, signal } from '@angular/core';
import { NgbConfig } from '@ng-bootstrap/ng-bootstrap/config';
import texts from './texts/en.json';
import { WORDS } from './app/core/ui/words';

/**
 * Tests load no texts, but find the controls by their words. A dialog that is still fading out when its
 * test has ended would fail another one.
 */
export default [
  { provide: WORDS, useValue: signal(texts.Shared.Controls) },
  { provide: NgbConfig, useValue: { animation: false } },
] satisfies Provider[];
