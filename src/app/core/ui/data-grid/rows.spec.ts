import { signal } from '@angular/core';
import { GridColumn, GridSorting } from './column';
import { RowSet } from './row-set';
import { GridRows } from './rows';

interface Entry {
  key: string;
  hours: number;
  lines?: Entry[];
}

/** "road: 3 1" is a group of two lines, "road 3" and "road 1"; "depot" a row without hours. */
function entry(text: string): Entry {
  const [key, hours] = text.split(': ');
  const lines = hours?.split(' ').map((line) => ({ key: `${key} ${line}`, hours: Number(line) }));
  return { key, hours: lines?.reduce((all, line) => all + line.hours, 0) ?? 0, lines };
}

function rowsOf(texts: string[], pageSize?: number) {
  const settings = {
    rows: signal(texts.map(entry)),
    lines: signal(({ lines }: Entry) => lines),
    rowKey: signal('key'),
    columns: signal<GridColumn<Entry>[]>([{ field: 'key' }, { field: 'hours' }]),
    searchText: signal(''),
    searchFrom: signal(1),
    filters: signal<Record<string, string>>({}),
    sorting: signal<GridSorting | undefined>(undefined),
    pageSize: signal(pageSize),
    opened: new RowSet<Entry>(signal<readonly Entry[]>([]), ({ key }) => key),
    kept: signal<unknown>(undefined),
  };
  const rows = new GridRows<Entry>(settings);
  const onPage = () => rows.onPage().map(({ key }) => key);
  return { ...settings, list: rows, onPage };
}

describe('groups of rows', () => {
  const texts = ['road: 3 1 2', 'depot', 'yard: 9 4'];

  it.each([
    'nunez ana',
    'NÚÑEZ, a',
    'Núñez,Ana',
    'o’brien',
    'Núñez\tAna ',
    '\u202aNu\u00adnez\u00a0 Ana\u202c',
  ])('finds "%s" however it is written', (text) => {
    const { searchText, filters, columns, onPage } = rowsOf(['Núñez, Ana', "O'Brien, Ana", 'Nun']);
    const found = [text.startsWith('o') ? "O'Brien, Ana" : 'Núñez, Ana'];
    searchText.set(text);
    expect(onPage()).toEqual(found);
    searchText.set('');
    columns.set([{ field: 'key', filter: true }]);
    filters.set({ key: text });
    expect(onPage()).toEqual(found);
  });

  it.each([
    ['yard', ['yard']],
    ['road 1', ['road', 'road 1']],
    ['4', ['yard', 'yard 4']],
    ['depot', ['depot']],
    ['', ['road', 'depot', 'yard']],
  ])('a search for "%s" shows %j', (text, shown) => {
    const { searchText, onPage } = rowsOf(texts);
    searchText.set(text);
    expect(onPage()).toEqual(shown);
  });

  it('finds what the cells hold now, not when the search began', () => {
    const { searchText, columns, rows, onPage } = rowsOf(texts);
    const place = signal('north');
    columns.set([{ id: 'place', value: ({ key }) => `${key} ${place()}` }]);
    searchText.set('depot s');
    expect(onPage()).toEqual([]);
    place.set('south');
    expect(onPage()).toEqual(['depot']);
    rows.set([entry('old depot')]);
    expect(onPage()).toEqual(['old depot']);
  });

  it('keeps the rows of a list in which hours are typed over, until another search', () => {
    const { searchText, columns, rows, onPage } = rowsOf(['Ann: 40', 'Ben: 40', 'Cleo: 8']);
    rows.update((all) => all.map(({ key, hours }) => ({ key, hours })));
    columns.set([{ field: 'hours', edit: 'number' }]);
    searchText.set('40');
    expect(onPage()).toEqual(['Ann', 'Ben']);
    rows.update(([ann, ben, cleo]) => [{ ...ann, hours: 38 }, ben, { ...cleo, hours: 40 }]);
    columns.update((all) => [...all]);
    expect(onPage()).toEqual(['Ann', 'Ben']);
    searchText.set('4');
    expect(onPage()).toEqual(['Ben', 'Cleo']);
  });

  it('closes a group that its lines have opened', () => {
    const { searchText, list, rows, onPage } = rowsOf(texts);
    searchText.set('road 1');
    list.toggle(rows()[0], false);
    expect(onPage()).toEqual(['road']);
    searchText.set('road 2');
    expect(onPage()).toEqual(['road', 'road 2']);
  });

  it('sorts groups among each other, and the lines of each', () => {
    const { sorting, list } = rowsOf(texts);
    sorting.set({ column: 'hours', descending: true });
    expect(list.found().map(({ key }) => key)).toEqual([
      'yard',
      'yard 9',
      'yard 4',
      'road',
      'road 3',
      'road 2',
      'road 1',
      'depot',
    ]);
  });

  it('names the group again on its next page, and adds up each line once', () => {
    const { list, rows, onPage } = rowsOf(texts, 2);
    list.toggle(rows()[0], false);
    list.turnTo(1);
    expect(onPage()).toEqual(['road', 'road 1', 'road 2']);
    expect([list.pages(), list.count(), list.total('hours')]).toEqual([3, 6, 19]);
  });
});
