import { InjectionToken, Signal } from '@angular/core';
import type { Shared } from '../../../../public/assets/i18n/en.json';

/** The few words that the controls say by themselves, in the language of the page. */
export const WORDS = new InjectionToken<Signal<typeof Shared.Controls>>('words of the controls');
