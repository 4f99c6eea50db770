import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { GridColumn, GridEdit } from './column';
import { Dialog } from '../dialog/dialog';
import { DataGrid } from './data-grid';
import { GridCell, GridDetail } from './templates';

interface Pay {
  id: number;
  name: string;
  paid: string;
  hours: number;
  bonus: number;
}

const pay = (id: number, name: string, paid: string): Pay => ({
  id,
  name,
  paid,
  hours: 0,
  bonus: 0,
});

@Component({
  imports: [DataGrid, GridCell, GridDetail],
  template: `
    <app-data-grid
      #grid
      label="People"
      rowKey="id"
      search
      selection="many"
      detail="one"
      [rows]="rows()"
      [columns]="columns()"
      [pageSize]="2"
      [(selected)]="selected"
      [(filters)]="filters"
      [hiddenColumns]="hidden()"
      (edited)="edits.push($event); accept($event)"
      (cellClick)="clicked = $event.column + $event.row.id"
    >
      <em *appGridCell="let row of rows(); column: 'id'; let name = name" [title]="name">
        No. {{ row.id }}
      </em>
      <p *appGridDetail="let row of rows()">About {{ row.name }}</p>
    </app-data-grid>
  `,
})
class Screen {
  readonly rows = signal([
    pay(1, 'Ann', '$900.00'),
    pay(2, 'Ben', ''),
    pay(3, 'Cleo', '$1,000.00'),
    pay(4, 'Dan', '$20.00'),
  ]);
  readonly selected = signal<readonly Pay[]>([]);
  readonly columns = signal<GridColumn<Pay>[]>([
    { field: 'id' },
    { field: 'name', link: true, filter: true },
    { field: 'paid', sort: true },
    { field: 'hours', edit: 'number', locked: ({ id }) => id === 2 && 'Ask Ann.', total: true },
    { field: 'bonus', edit: 'number' },
  ]);
  readonly filters = signal({});
  readonly hidden = signal<readonly string[]>([]);
  readonly edits: GridEdit<Pay>[] = [];
  clicked = '';
  refuses = false;

  accept({ row, column, value }: GridEdit<Pay>) {
    if (this.refuses) return;
    this.rows.update((rows) =>
      rows.map((one) => (one === row ? { ...one, [column]: value } : one)),
    );
  }
}

it('counts the rows of a long list that are still to be drawn', async () => {
  const fixture = TestBed.createComponent(DataGrid<{ id: number }>);
  fixture.componentRef.setInput('label', 'Numbers');
  fixture.componentRef.setInput('columns', [{ field: 'id' }]);
  fixture.componentRef.setInput(
    'rows',
    Array.from({ length: 120 }, (_, id) => ({ id })),
  );
  await fixture.whenStable();
  const table: HTMLTableElement = fixture.nativeElement.querySelector('table');
  expect(table.tBodies[0].rows.length).toBeLessThan(120);
  expect(table.getAttribute('aria-rowcount')).toBe('121');
});

@Component({
  imports: [DataGrid, GridCell],
  template: `
    <app-data-grid label="Rates" rowKey="id" [rows]="rows" [columns]="columns" [pageSize]="2">
      <input *appGridCell="let row of rows; column: 'id'" />
    </app-data-grid>
  `,
})
class Rates {
  readonly rows = [{ id: 1 }, { id: 2 }, { id: 3 }];
  readonly columns: GridColumn<{ id: number }>[] = [{ field: 'id' }];
}

it('lets an empty field wait for an entry at the end of the list, but not of a page', async () => {
  const fixture = TestBed.createComponent(Rates);
  const page = document.body.appendChild(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const heldAfterEnter = (text: string) => {
    const field = [...page.querySelectorAll<HTMLInputElement>('tbody input')].at(-1)!;
    field.focus();
    field.value = text;
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    return document.activeElement!.localName;
  };
  expect(['', ' ', '21'].map(heldAfterEnter)).toEqual(['td', 'td', 'td']);
  const turn = page.querySelector<HTMLElement>('[aria-label="Next page"]')!;
  turn.focus();
  turn.click();
  await fixture.whenStable();
  expect(['', ' ', '21'].map(heldAfterEnter)).toEqual(['input', 'input', 'td']);
  page.remove();
});

describe('DataGrid', () => {
  let fixture: ComponentFixture<Screen>;
  let screen: Screen;
  let page: HTMLElement;

  beforeEach(async () => {
    fixture = TestBed.createComponent(Screen);
    screen = fixture.componentInstance;
    page = fixture.nativeElement;
    document.body.append(page);
    await fixture.whenStable();
  });
  afterEach(() => page.remove());

  const find = <Found extends HTMLElement = HTMLInputElement>(selector: string) =>
    page.querySelector<Found>(selector)!;
  const names = () =>
    [...page.querySelectorAll('.btn-link')].map((cell) => cell.textContent?.trim());
  const pager = () => find('.where').textContent?.trim();

  async function click(selector: string) {
    find(selector).click();
    await fixture.whenStable();
  }
  async function type(selector: string, text: string) {
    const box = find(selector);
    box.focus();
    box.value = text;
    box.dispatchEvent(new Event('input', { bubbles: true }));
    await fixture.whenStable();
  }
  async function press(key: string, shiftKey = false) {
    const event = new KeyboardEvent('keydown', { key, shiftKey, bubbles: true, cancelable: true });
    document.activeElement!.dispatchEvent(event);
    await fixture.whenStable();
  }
  const cell = (row: number, column: number) =>
    `[data-index="${row}"] [data-column="${column}"] input`;
  const active = () => {
    const cell = document.activeElement!.closest('td')!;
    return [cell.parentElement!.dataset['index'], cell.dataset['column']].join();
  };

  it('searches, filters and sorts from the first page on', async () => {
    await click('[aria-label="Next page"]');
    expect([names(), pager()]).toEqual([['Cleo', 'Dan'], 'Page 2 of 2 (4 items)']);

    await click('.sort');
    expect(names()).toEqual(['Dan', 'Ann']);
    expect(find('th[aria-sort="ascending"]').textContent).toContain('Paid');
    await click('.sort');
    expect(names()).toEqual(['Cleo', 'Ann']);
    await click('[aria-label="Next page"]');
    expect(names(), 'empty cells stay last').toEqual(['Dan', 'Ben']);

    await type('[aria-label="Search"]', '$');
    expect(pager()).toBe('Page 1 of 2 (3 items)');
    await type('[aria-label="Filter by Name"]', 'AN');
    expect(names()).toEqual(['Ann', 'Dan']);

    screen.filters.set({});
    screen.hidden.set(['paid']);
    await fixture.whenStable();
    expect(find<HTMLInputElement>('[aria-label="Filter by Name"]').value).toBe('');
    expect(find('thead').textContent).not.toContain('Paid');
    expect(names(), 'the search looks only into what is shown').toEqual([]);
    expect(find('.frame > [aria-live]').textContent.trim()).toBe('No data');
  });

  it('selects the rows of all pages at once, and none', async () => {
    await click('[aria-label="Select all"]');
    expect(screen.selected()).toEqual(screen.rows());
    await click('[aria-label="Select all"]');
    expect(screen.selected()).toEqual([]);
  });

  it('keeps the selection in its order, and only rows that still exist', async () => {
    await click('[aria-label="Select row 2"]');
    await click('[aria-label="Next page"]');
    await click('[aria-label="Select row 1"]');
    await click('[aria-label="Previous page"]');
    await click('[aria-label="Select row 1"]');
    expect(screen.selected().map(({ name }) => name)).toEqual(['Ben', 'Cleo', 'Ann']);

    screen.rows.set([pay(1, 'Anna', ''), pay(2, 'Ben', '')]);
    await fixture.whenStable();
    expect(screen.selected().map(({ name }) => name)).toEqual(['Ben', 'Anna']);
    expect(find('[aria-label="Select all"]').checked).toBe(true);
  });

  it.each<[string, object, object]>([
    ['stays in view', {}, { pinned: true }],
    ['says so, before one that stays in view', { pinned: true, value: () => '7' }, { names: true }],
  ])('calls the controls of a row by the column that %s', async (_, first, second) => {
    const [id, name, ...others] = screen.columns();
    screen.columns.set([{ ...id, ...first }, { ...name, ...second }, ...others]);
    await fixture.whenStable();
    expect(
      [...page.querySelectorAll('th[scope=row]')].map((cell) => cell.textContent?.trim()),
    ).toEqual(['Ann', 'Ben']);
    const labels = [...page.querySelectorAll('[data-index="1"] [aria-label]')];
    expect(labels.map((control) => control.getAttribute('aria-label'))).toEqual([
      'Select Ben',
      'Details of Ben',
      'Hours, Ben',
      'Bonus, Ben',
    ]);
    expect(find('[data-index="1"] em').title).toBe('Ben');
  });

  it('opens one detail at a time and tells of clicks', async () => {
    await click('[aria-label="Details of row 1"]');
    await click('[aria-label="Details of row 2"]');
    expect([...page.querySelectorAll('.detail')].map((row) => row.textContent)).toEqual([
      'About Ben',
    ]);

    await click('.btn-link');
    expect(screen.clicked).toBe('name1');
    expect(page.textContent).toContain('No. 1');
  });

  it('commits what was typed on Enter and on leaving, once', async () => {
    await type(cell(0, 5), '\u202d1,250.5\u202c');
    await press('Enter');
    await type(cell(0, 6), '7.128');
    find(cell(1, 6)).focus();
    await fixture.whenStable();

    expect(screen.edits.map(({ column, value }) => [column, value])).toEqual([
      ['hours', 1250.5],
      ['bonus', 7.13],
    ]);
    expect(find(cell(0, 5)).value).toBe('1,250.5');
    expect(find('tfoot').textContent).toContain('1,250.50');
  });

  it('keeps a value selected that was clicked, until the next click, and a zero always', async () => {
    screen.rows.update(([first, ...others]) => [{ ...first, hours: 40 }, ...others]);
    await fixture.whenStable();
    const click = (selector: string) => {
      const editor = find(selector);
      editor.focus();
      editor.setSelectionRange(0, 0);
      editor.dispatchEvent(new MouseEvent('mouseup', { bubbles: true, cancelable: true }));
      return editor.selectionEnd;
    };
    const [hours, bonus] = [cell(0, 5), cell(0, 6)];
    expect([click(hours), click(hours), click(bonus), click(bonus)]).toEqual([2, 0, 1, 1]);
  });

  it('shows the sums of no rows, but none before the rows are there', async () => {
    screen.rows.set([]);
    await fixture.whenStable();
    expect(find('tfoot').textContent).toContain('0.00');
    screen.rows.set(undefined!);
    await fixture.whenStable();
    expect(find('tfoot')).toBeNull();
  });

  it('saves nothing by the click that leaves a text which is no number', async () => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    const saved = vi.fn();
    page.addEventListener('click', saved);
    await type(cell(0, 6), '8:30');
    find('.sort').focus();
    find('.sort').click();
    expect(saved).not.toHaveBeenCalled();
    await vi.waitFor(() => expect(notice).toHaveBeenCalledWith(expect.stringContaining('8:30')));
    expect(active()).toBe('0,6');
    find('.sort').click();
    expect(saved).toHaveBeenCalledOnce();
  });

  it('keeps what is being typed with its row when the rows move', async () => {
    await type(cell(0, 6), '7');
    screen.rows.update(([first, second, ...others]) => [second, first, ...others]);
    await fixture.whenStable();
    find(cell(0, 6)).focus();
    expect(screen.edits).toMatchObject([{ row: { name: 'Ann' }, value: 7 }]);
  });

  it('keeps what is being typed in the last row of a page while others join the list', async () => {
    await type(cell(1, 6), '7');
    screen.rows.update((rows) => [pay(5, 'Abe', ''), ...rows]);
    await fixture.whenStable();
    expect([names(), find(cell(2, 6)).value]).toEqual([['Abe', 'Ann', 'Ben'], '7']);
    await press('Enter', true);
    expect(active()).toBe('1,6');
    expect(screen.edits).toMatchObject([{ row: { name: 'Ben' }, value: 7 }]);
    expect(names()).toEqual(['Abe', 'Ann']);
  });

  it('hands over what is being typed in a row that leaves the list', async () => {
    await type(cell(1, 6), '7');
    screen.rows.update(([first]) => [first]);
    await fixture.whenStable();
    await vi.waitFor(() =>
      expect(screen.edits).toMatchObject([{ row: { name: 'Ben' }, value: 7 }]),
    );
  });

  it('takes a number that is dropped into a cell for the row of that cell', async () => {
    await type(cell(1, 6), '7');
    // As Firefox does it from another window: the focus stays where it was.
    const hours = find(cell(0, 5));
    const drop = { inputType: 'insertFromDrop', data: '12', bubbles: true };
    hours.dispatchEvent(new InputEvent('beforeinput', drop));
    hours.value = '120';
    hours.dispatchEvent(new InputEvent('input', drop));
    expect(screen.edits.map(({ row, column, value }) => [row.name, column, value])).toEqual([
      ['Ben', 'bonus', 7],
      ['Ann', 'hours', 12],
    ]);
  });

  it('takes what follows an arrow in the very last row anew', async () => {
    await click('[aria-label="Next page"]');
    const bonus = find(cell(1, 6));
    const press = () =>
      bonus.dispatchEvent(
        new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true, cancelable: true }),
      );
    await type(cell(1, 6), '38');
    expect(press()).toBe(false);
    expect([bonus.value, bonus.selectionStart, bonus.selectionEnd]).toEqual(['38', 0, 2]);
    // Faster than the page is drawn by itself
    bonus.value = '0';
    bonus.dispatchEvent(new Event('input', { bubbles: true }));
    press();
    expect(screen.edits.map(({ value }) => value)).toEqual([38, 0]);
  });

  it('mixes what is typed with nothing that comes meanwhile, and tells over what it was', async () => {
    screen.refuses = true;
    const bonus = find(cell(1, 6));
    const change = (bonus: number) => {
      screen.rows.update(([first, second, ...others]) => [first, { ...second, bonus }, ...others]);
      return fixture.whenStable();
    };
    await type(cell(1, 6), '7');
    await change(50);
    expect(bonus.value).toBe('7');
    // At the end of the row nothing moves.
    await press('ArrowRight');
    expect(screen.edits).toMatchObject([{ row: { bonus: 50 }, seen: { bonus: 0 }, value: 7 }]);
    await change(60);
    expect([bonus.value, bonus.selectionStart, bonus.selectionEnd]).toEqual(['60', 0, 2]);
  });

  it('locks no cell before it is left', async () => {
    const hours = find(cell(0, 5));
    await type(cell(0, 5), '3');
    screen.columns.update((columns) =>
      columns.map((column) => ({ ...column, locked: () => true })),
    );
    await fixture.whenStable();
    expect([hours.readOnly, hours.value, find(cell(0, 6)).readOnly]).toEqual([false, '3', true]);
    hours.blur();
    await fixture.whenStable();
    expect([hours.readOnly, screen.edits[0].value]).toEqual([true, 3]);
  });

  it('shows what the screen holds when it refuses a value', async () => {
    screen.refuses = true;
    await type(cell(0, 6), '7');
    await press('Enter');
    expect(screen.edits).toHaveLength(1);
    expect(find(cell(0, 6)).value).toBe('0');
  });

  it('goes on behind the end of a page, and keeps to the row behind the last one', async () => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    await type(cell(1, 6), '8,5');
    await press('Enter');
    await vi.waitFor(() => expect(notice).toHaveBeenCalledOnce());
    expect([names(), active()], 'what cannot be read turns nothing').toEqual([
      ['Ann', 'Ben'],
      '1,6',
    ]);
    await type(cell(1, 6), '2');
    await press('Enter');
    expect([names(), active()]).toEqual([['Cleo', 'Dan'], '0,6']);
    await type(cell(0, 6), '3');
    await press('Enter', true);
    expect([names(), active()]).toEqual([['Ann', 'Ben'], '1,6']);
    await press('Tab');
    expect(document.activeElement!.localName, 'who only looks leaves the table').toBe('span');
    await type(cell(1, 6), '1');
    await press('Tab');
    expect([names(), active()]).toEqual([['Cleo', 'Dan'], '0,5']);
    find(cell(1, 5)).focus();
    await press('Enter');
    expect(document.activeElement, 'no editor takes further digits').toBe(
      find(cell(1, 5)).parentElement,
    );
    await press('ArrowUp');
    expect(document.activeElement, 'the last number can be corrected').toBe(find(cell(1, 5)));
    await press('Enter');
    await press('Tab');
    expect(active()).toBe('1,6');
    expect(screen.edits.map(({ row, value }) => [row.name, value])).toEqual([
      ['Ben', 2],
      ['Cleo', 3],
      ['Ben', 1],
    ]);
  });

  it('stops at a locked cell, where a digit is told', async () => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    find(cell(0, 6)).focus();
    await press('Tab');
    expect(active(), 'the hours of row 2 are locked').toBe('1,5');
    await press('Tab', true);
    await press('ArrowLeft');
    expect(active()).toBe('0,5');
    await press('Enter');
    expect(active()).toBe('1,5');
    await press('7');
    expect(notice).toHaveBeenCalledWith(
      expect.stringMatching(/Hours: This cell is locked[^]*Ask Ann\.$/),
    );
    await press('ArrowUp');
    expect(active()).toBe('0,5');
  });

  it('leads from the button of an open row into its detail, and from the ends of a row nowhere', async () => {
    find(cell(0, 6)).focus();
    await press('ArrowRight');
    expect(active()).toBe('0,6');
    await click('[aria-label="Details of row 1"]');
    find('[aria-label="Details of row 1"]').focus();
    await press('Tab');
    expect(document.activeElement!.textContent).toContain('About Ann');
    find(cell(0, 6)).focus();
    await press('Tab');
    expect(active(), 'a list that is typed goes on with the next row').toBe('1,5');
  });
});
