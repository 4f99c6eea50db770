import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** When "back" leads here again, Safari shows the page as it was, then empties some of its fields. */
export function provideKeptTexts() {
  return provideEnvironmentInitializer(() => {
    const document = inject(DOCUMENT);
    /** By field, as the page was left. */
    let texts = new Map<HTMLInputElement, string>();
    const writeBack = () => {
      for (const [field, text] of texts) {
        if (field.value === text) continue;
        // A password stays away: what nobody sees must not be sent.
        if (field.type === 'password') field.dispatchEvent(new Event('input'));
        else field.value = text;
      }
    };
    const window = document.defaultView!;
    window.addEventListener('pagehide', () => {
      const emptied = 'input[autocomplete=off], input[type=password]';
      const fields = document.querySelectorAll<HTMLInputElement>(emptied);
      texts = new Map([...fields].map((field) => [field, field.value]));
    });
    window.addEventListener('pageshow', ({ persisted }) => {
      if (persisted) setTimeout(writeBack);
    });
  });
}
