/**
 * Chrome and Safari translate a page by taking its texts out. Angular goes on writing to those, and nobody would
 * see it. So a text that changes comes back in place of its translation, and one that goes takes it along. Edge
 * changes the texts where they are, so that Angular's changes show by themselves.
 */
const page = document.documentElement;

// Safari gives no sign that surely comes before its first texts. Elsewhere, only who has the page translated pays.
if ('GestureEvent' in globalThis) followPage();
else {
  const waiting = new MutationObserver(() => {
    if (!/\btranslated-(ltr|rtl)\b/.test(page.className)) return;
    waiting.disconnect();
    followPage();
  });
  waiting.observe(page, { attributeFilter: ['class'] });
}

export function followPage(): void {
  new MutationObserver(follow).observe(document.body, { childList: true, subtree: true });
}

function follow(changes: MutationRecord[]): void {
  const exchanges = new Map<Node, { texts: Text[]; translations: Text[] }>();
  for (const change of changes) {
    // Nearly all that a grid draws is new: no more is read of that.
    if (!exchanges.size && !change.removedNodes.length) continue;
    const { target, removedNodes, addedNodes, previousSibling } = change;
    const exchange = exchanges.get(target) ?? { texts: [], translations: [] };
    for (const text of removedNodes) {
      if (!(text instanceof Text)) continue;
      // Chrome has put a `<font>` before it.
      if (previousSibling?.nodeName === 'FONT') bind(text, previousSibling);
      else if (text.data.trim()) exchange.texts.push(text);
    }
    if (!exchange.texts.length) continue;
    exchanges.set(target, exchange);
    for (const text of addedNodes) {
      if (text instanceof Text && text.data.trim()) exchange.translations.push(text);
    }
  }
  // Safari takes out all texts of a sentence, in any order, then puts in its own. Only a single one surely stands
  // for the other: an amount that stays old does less harm than a new one in the wrong place.
  for (const { texts, translations } of exchanges.values()) {
    if (texts.length === 1 && translations.length === 1) bind(texts[0], translations[0]);
  }
}

/** Angular changes a text by these two alone. */
function bind(text: Text, translation: Node): void {
  // Once Angular itself has put the text in again, the other may be one of Angular's too. A `<font>` never is.
  const place = () =>
    text.parentNode && translation instanceof Text ? null : translation.parentNode;
  Object.defineProperties(text, {
    nodeValue: {
      configurable: true,
      get: () => text.data,
      set: (value: string) => {
        place()?.replaceChild(text, translation);
        text.data = value;
      },
    },
    remove: {
      configurable: true,
      value: () => {
        place()?.removeChild(translation);
        Text.prototype.remove.call(text);
      },
    },
  });
}
