import { InjectionToken, Signal } from '@angular/core';
import type { Shared } from '../../../texts/en.json';

export type Words = typeof Shared.Controls;

/** The few words that the controls say by themselves, in the language of the page. */
export const WORDS = new InjectionToken<Signal<Words>>('words of the controls');

/** Puts the values into a text: `say('Preparing {{title}}...', { title })`. */
export type Say = (text: string, values?: Record<string, string>) => string;

/**
 * Gives a text of a page that employees share with clients in the language of the page. Such texts stand
 * in the code, in English; their Spanish is among the `Phrases` of the employee texts.
 *
 *     protected readonly say = inject(SAY);     // {{ say('View Report') }}
 */
export const SAY = new InjectionToken<Say>('texts in the language of the page', {
  providedIn: 'root',
  factory: () => inserted,
});

export function inserted(text: string, values: Record<string, string> = {}): string {
  return text.replace(/{{(\w+)}}/g, (_, name) => values[name]);
}
