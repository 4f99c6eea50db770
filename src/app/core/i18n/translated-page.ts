/**
 * Chrome's translation puts a `<font>` before each text, then takes the text out. Angular goes on writing to
 * that, and nobody would see it. So a text that changes comes back in place of its translation, and one that
 * goes takes it along.
 */
const page = document.documentElement;
const waiting = new MutationObserver(() => {
  // Only who has the page translated pays for it.
  if (!/\btranslated-(ltr|rtl)\b/.test(page.className)) return;
  waiting.disconnect();
  new MutationObserver(follow).observe(document.body, { childList: true, subtree: true });
});
waiting.observe(page, { attributeFilter: ['class'] });

function follow(changes: MutationRecord[]): void {
  for (const { removedNodes, previousSibling } of changes) {
    const [text] = removedNodes;
    const isTranslated = text instanceof Text && previousSibling?.nodeName === 'FONT';
    if (isTranslated) bind(text, previousSibling as Element);
  }
}

/** Angular changes a text by these two alone. */
function bind(text: Text, translation: Element): void {
  Object.defineProperties(text, {
    nodeValue: {
      configurable: true,
      get: () => text.data,
      set: (value: string) => {
        translation.replaceWith(text);
        text.data = value;
      },
    },
    remove: {
      configurable: true,
      value: () => {
        translation.remove();
        Text.prototype.remove.call(text);
      },
    },
  });
}
