import { InjectionToken, Signal } from '@angular/core';
import type { Shared } from '../../../../public/assets/i18n/en.json';

export type Words = typeof Shared.Controls;

/** The few words that the controls say by themselves, in the language of the page. */
export const WORDS = new InjectionToken<Signal<Words>>('words of the controls');
