// Deletes the browser's own methods first, so that the replacements are what gets tested.
it('gives phones what they lack: lists changed in a copy', async () => {
  for (const name of ['toReversed', 'toSorted', 'toSpliced', 'with']) {
    Reflect.deleteProperty(Array.prototype, name);
  }
  // Loaded only now: the module fills in just the names it finds missing.
  await import('./old-phones');
  const list = [3, 10, 2];
  expect(list.toReversed()).toEqual([2, 10, 3]);
  // Without an order, numbers are compared as text, so 10 precedes 2.
  expect(list.toSorted()).toEqual([10, 2, 3]);
  expect(list.toSorted((one, other) => one - other)).toEqual([2, 3, 10]);
  expect(list.toSpliced(1, 1, 7, 8)).toEqual([3, 7, 8, 2]);
  expect(list.toSpliced(1)).toEqual([3]);
  expect(list.with(-1, 5)).toEqual([3, 10, 5]);
  expect(list).toEqual([3, 10, 2]);
  expect(Object.keys(Array.prototype)).toEqual([]);
});
