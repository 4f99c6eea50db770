/*
 * Keeps the pattern of characters that a text may hold, lets other code test a text against it,
 * and offers a dialog that explains a refusal. The dialog lists the names found in the words, not
 * the pattern, so a change to one has to be made in the other too.
 */
import { Component, computed, inject, input } from '@angular/core';
import { DialogFrame } from '../dialog/dialog';
import { WORDS } from '../words';

/**
 * Anchored at both ends, so one foreign character fails the whole text: "Zoe" passes, "Zoë"
 * doesn't. An empty text passes.
 */
const allowed = /^[A-Za-z0-9.,#$%&*\-+=:"'/?<>() \r\t\n]*$/;

/** Whether the back office takes every character of a text. */
export function isAllowed(text: string | null): boolean {
  return allowed.test(text ?? '');
}

/** Tells which characters a field takes besides letters and digits. */
@Component({
  selector: 'app-character-warning',
  imports: [DialogFrame],
  template: `
    @let texts = words().Characters;
    <app-dialog-frame [title]="words().txt_warn">
      <p>{{ fault() }}</p>
      <p class="mb-1">{{ texts.txt_allowed }}</p>
      <ul class="mb-0">
        @for (name of texts.names; track name) {
          <li>{{ name }}</li>
        }
      </ul>
    </app-dialog-frame>
  `,
  styles: `
    ul {
      columns: 2;
    }
  `,
})
export class CharacterWarning {
  readonly field = input('');

  protected readonly words = inject(WORDS);
  protected readonly fault = computed(() => {
    const { txt_invalid, txt_invalid_in } = this.words().Characters;
    return this.field() ? txt_invalid_in.replace('{{field}}', this.field()) : txt_invalid;
  });
}
