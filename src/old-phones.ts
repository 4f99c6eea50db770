/** What iOS 15 lacks of the JavaScript that `tsconfig.json` allows. iPhones 6s and 7 stay there. */
const copies = {
  toReversed(this: unknown[]) {
    return [...this].reverse();
  },
  toSorted(this: unknown[], order?: (one: unknown, other: unknown) => number) {
    return [...this].sort(order);
  },
  toSpliced(this: unknown[], ...change: [number, number]) {
    const copy = [...this];
    copy.splice(...change);
    return copy;
  },
  with(this: unknown[], index: number, value: unknown) {
    const copy = [...this];
    copy.splice(index, 1, value);
    return copy;
  },
};

for (const [name, value] of Object.entries(copies)) {
  if (!(name in Array.prototype)) Object.defineProperty(Array.prototype, name, { value });
}

export {};
