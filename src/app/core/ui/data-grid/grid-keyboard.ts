import { focusFirst } from '../field/focus-first';
import { keepInPlace, takeWhole } from '../field/typed-over';
import { SideFields } from './side-fields';

/** A cell by its place among all rows of the page and all columns shown. */
export interface CellPlace {
  row: number;
  column: number;
}

/** "next" and "previous" lead from editor to editor, the others to all cells that hold a control. */
export type Direction = 'up' | 'down' | 'left' | 'right' | 'next' | 'previous';

/** What the keyboard asks of its grid. */
interface KeyboardActions {
  /** The focus came into a row, or into what its detail holds. */
  enterRow(row: number): void;
  /** The focus went elsewhere than to another row. */
  leaveRows(): void;
  enterCell(place: CellPlace): void;
  /** Until `endTyping` the cell belongs to the user: what the screen holds of it by then isn't shown. */
  beginTyping(place: CellPlace, textBefore: string): void;
  /** Answers whether the cell can hold the text, if it is another one. */
  endTyping(place: CellPlace, text?: string): boolean;
  /** Tells that it can't, and leads back to the cell. */
  refuse(editor: HTMLInputElement, text: string): void;
  /** Shows at once what the screen holds by now. */
  draw(): void;
  /** Tells that nothing can be typed there. */
  refuseLocked(place: CellPlace, editor: HTMLInputElement): void;
  /** The nearest cell of the page in that direction, drawn and ready to take the focus. */
  find(from: CellPlace, to: Direction): HTMLElement | undefined;
  /** Where the list goes on behind a page's end: answers with what turns the page, and finds the cell. */
  follow(from: CellPlace, to: Direction): (() => HTMLElement | undefined) | undefined;
  /** Lets the browser go on behind the table. */
  leave(): void;
  chooseRow(row: number): void;
}

/**
 * The keys of rows and cells, and the committing of what was typed, heard once for the whole table and
 * outside of the template: a keystroke in a cell redraws nothing.
 *
 * It knows cells, not what they hold: a control of a template is reached like the grid's own editors,
 * and keeps the keys for which it calls `preventDefault`.
 */
export class GridKeyboard {
  private textBefore = '';
  /** The editor whose text is the user's, not yet the screen's. */
  private typedIn?: HTMLInputElement;
  /** The next click places the caret. */
  private isClicked = false;
  private readonly sides = new SideFields();
  /** A key of a keyboard is leading to another cell. */
  private isKey = false;

  constructor(
    private readonly host: HTMLElement,
    private readonly grid: KeyboardActions,
    signal: AbortSignal,
  ) {
    const listen = <Type extends keyof HTMLElementEventMap>(
      type: Type,
      handle: (event: HTMLElementEventMap[Type]) => void,
    ) => host.addEventListener(type, handle, { signal });
    const listenToEditors = <Type extends keyof HTMLElementEventMap>(
      type: Type,
      handle: (editor: HTMLInputElement, event: HTMLElementEventMap[Type]) => void,
    ) =>
      listen(type, (event) => {
        const editor = event.target as HTMLInputElement;
        if (editor.dataset['editor'] && this.isOwn(editor)) handle(editor, event);
      });

    // Whoever clicks a cell and types 38 over 40 would else get 3840, or 380 over 0.
    listenToEditors('mouseup', (editor, event) => {
      const keepsCaret = this.typedIn || (this.isClicked && editor.value !== '0');
      if (keepsCaret || editor !== document.activeElement) return;
      this.isClicked = true;
      event.preventDefault();
      if (editor.selectionStart === editor.selectionEnd) editor.select();
    });
    listenToEditors('dragstart', (_, event) => keepInPlace(event));
    listenToEditors('focusin', (editor) => this.begin(editor));
    listen('focusout', ({ relatedTarget }) => {
      // The way on from there begins at the row as it stands before.
      if (!this.sides.has(relatedTarget)) this.commit();
    });
    listenToEditors('input', (editor, event) => {
      if (!this.typedIn) this.grid.beginTyping(placeOf(editor.parentElement!), this.textBefore);
      this.typedIn = editor;
      editor.dataset['editor'] = 'typed';
      const { inputType, data } = event as InputEvent;
      if (inputType !== 'insertFromDrop') return;
      // It replaces what was there: 12 hours dropped on 80 would be 1280.
      editor.value = data ?? editor.value;
      this.commit();
    });
    listenToEditors('beforeinput', (editor, event) => {
      const { inputType } = event;
      const isTyping = editor === this.typedIn;
      const isUndone = inputType === 'historyUndo' && editor.value === this.textBefore;
      // Chromium would go on with former entries, and mix them into what the grid has written since.
      if (inputType?.startsWith('history') && (!isTyping || isUndone)) event.preventDefault();
      if (isTyping || event.defaultPrevented) return;
      this.commit();
      // Firefox doesn't tell where the focus is while another window is in front: it would be the former row's.
      if (inputType === 'insertFromDrop') this.comeTo(editor);
      this.textBefore = editor.value;
    });
    takeWhole(host, '[data-editor]', signal);
    listen('focusin', ({ target }) => {
      this.comeTo(target);
      if (this.sides.has(target)) return;
      this.sides.surround(this.closest(target, '[data-editor]'), this.isKey);
    });
    listen('focusout', ({ target, relatedTarget }) => {
      // Who changes to another window comes back to the same cell.
      const isAway = target !== document.activeElement;
      if (!isAway || this.closest(relatedTarget, '[data-index]')) return;
      this.grid.leaveRows();
      this.sides.surround(null);
    });
    listen('keydown', (event) => {
      if (event.defaultPrevented || event.ctrlKey || event.metaKey || event.altKey) return;
      if (event.isComposing) return;
      const cell = this.closest(event.target, '[data-column]');
      this.isKey = event.isTrusted;
      if (cell) this.pressInCell(cell, event);
      else this.pressOnRow(event);
      this.isKey = false;
    });
  }

  /** A row's detail may hold a grid with rows and cells of its own. */
  private isOwn(element: HTMLElement): boolean {
    return element.closest('[data-grid]') === this.host;
  }

  private closest(target: EventTarget | null, selector: string): HTMLElement | null {
    let found = (target as HTMLElement | null)?.closest<HTMLElement>(selector) ?? null;
    while (found && !this.isOwn(found)) {
      found = found.parentElement?.closest<HTMLElement>(selector) ?? null;
    }
    return found;
  }

  private comeTo(target: EventTarget | null) {
    const cell = this.closest(target, '[data-column]');
    if (cell) this.grid.enterCell(placeOf(cell));
    const row = this.closest(target, '[data-index]');
    if (row) this.grid.enterRow(indexOf(row));
  }

  private begin(editor: HTMLInputElement) {
    this.textBefore = editor.value;
    this.typedIn = undefined;
    this.isClicked = false;
    editor.select();
  }

  /** The cell may show another value by now, which what is typed next has to replace as a whole. */
  redrawn() {
    // Not every browser tells that what had the focus is gone.
    if (this.typedIn && !this.typedIn.isConnected) this.commit();
    const editor = document.activeElement as HTMLInputElement | null;
    if (this.typedIn || !editor?.dataset['editor'] || !this.host.contains(editor)) return;
    if (this.isOwn(editor) && editor.value !== this.textBefore) this.begin(editor);
  }

  /** Answers whether the cell can hold what was typed. */
  private commit(): boolean {
    const editor = this.typedIn;
    if (!editor) return true;
    this.typedIn = undefined;
    editor.dataset['editor'] = 'own';
    const text = editor.value;
    // The screen decides what the cell holds now; until it is drawn again it holds what it held.
    editor.value = this.textBefore;
    const changed = text === this.textBefore ? undefined : text;
    const isTaken = this.grid.endTyping(placeOf(editor.parentElement!), changed);
    if (!isTaken) this.grid.refuse(editor, text);
    return isTaken;
  }

  private pressInCell(cell: HTMLElement, event: KeyboardEvent) {
    const control = event.target as HTMLInputElement;
    const isEditor = !!control.dataset['editor'];
    const to = directionOf(event, control);
    if (to) {
      const isMoved = this.move(cell, control, to) || (isEditor && this.moveOn(cell, event, to));
      if (isMoved) event.preventDefault();
      else if (to === 'next') this.grid.leave();
      else if (event.key === 'Enter' && to === 'down' && this.isOver(cell, control)) hold(cell);
      else if (this.isKey) this.sides.surround(null);
    } else if (isEditor && event.key === 'Escape' && control.value !== this.textBefore) {
      event.stopPropagation();
      control.value = this.textBefore;
      this.commit();
      this.begin(control);
    } else if (isEditor && control.readOnly && event.key.length === 1) {
      event.preventDefault();
      this.grid.refuseLocked(placeOf(cell), control);
    }
  }

  /** Further digits are nobody's, but an empty field at the end of the whole list still waits for an entry. */
  private isOver(cell: HTMLElement, { value, form }: HTMLInputElement): boolean {
    const isFilled = !!(value as string | undefined)?.trim();
    return !form && (isFilled || !!this.grid.follow(placeOf(cell), 'down'));
  }

  private move(cell: HTMLElement, control: HTMLElement, to: Direction): boolean {
    if (to !== 'up' && to !== 'down') {
      const controls = inOrder(controlsOf(cell), to);
      const at = controls.indexOf(control);
      if (at >= 0 && focusFirst(controls.slice(at + 1))) return true;
    }
    // Behind the end of a list, the way back leads to what was typed last.
    if (to === 'up' && control === cell && focusFirst(controlsOf(cell))) return true;
    const next = this.grid.find(placeOf(cell), to);
    if (next) enter(next, to);
    return !!next;
  }

  /** Where the page ends, the list goes on, as do people who look at their paper. */
  private moveOn(cell: HTMLElement, event: KeyboardEvent, to: Direction): boolean {
    const editor = event.target as HTMLInputElement;
    // What was typed may move the row, or lead it out of a search.
    const turn = this.grid.follow(placeOf(cell), to);
    if (!this.commit()) return true;
    if (turn) {
      this.grid.leave();
      const next = turn();
      if (next) enter(next, to);
      return true;
    }
    if (event.key === 'Enter' && to === 'down') {
      // The list is over: further digits are nobody's, and Tab goes on in this row.
      hold(cell);
      return true;
    }
    if (to === 'next' || to === 'previous') return false;
    // Nothing moves, but the next digits are another number all the same.
    this.grid.draw();
    this.begin(editor);
    return true;
  }

  private pressOnRow(event: KeyboardEvent) {
    const line = event.target as HTMLElement;
    if (line.localName !== 'tr' || !this.isOwn(line)) return;
    if (event.key === 'Enter' || event.key === ' ') {
      this.grid.chooseRow(indexOf(line));
    } else if (event.key === 'ArrowDown' || event.key === 'ArrowUp') {
      const next =
        event.key === 'ArrowDown' ? line.nextElementSibling : line.previousElementSibling;
      (next as HTMLElement | null)?.focus();
    } else return;
    event.preventDefault();
  }
}

function indexOf(row: HTMLElement | null): number {
  return Number(row?.dataset['index']);
}

function placeOf(cell: HTMLElement): CellPlace {
  return { row: indexOf(cell.parentElement), column: Number(cell.dataset['column']) };
}

function inOrder(controls: HTMLElement[], to: Direction): HTMLElement[] {
  return to === 'previous' || to === 'left' ? controls.reverse() : controls;
}

function enter(cell: HTMLElement, to: Direction): void {
  // The keys must be able to go on from a cell without controls.
  if (!focusFirst(inOrder(controlsOf(cell), to))) hold(cell);
}

function hold(cell: HTMLElement): void {
  cell.tabIndex = -1;
  cell.focus();
}

function controlsOf(cell: HTMLElement): HTMLElement[] {
  const controls = cell.querySelectorAll<HTMLElement>(
    ':is(input, select, textarea, button):enabled:not([aria-hidden]), a[href], [tabindex]',
  );
  return [...controls].filter(({ tabIndex }) => tabIndex >= 0);
}

/** These use Enter and the keys up and down themselves. */
const choosing = 'select, textarea, [role=combobox]';

/** Holds nothing, or the box that has locked its field: Enter leads on as from a locked cell. */
const passed = 'td, :disabled + label *';

function directionOf(event: KeyboardEvent, control: HTMLInputElement): Direction | undefined {
  // Null where there is no text: buttons, lists, check boxes.
  const { selectionStart: start = null, selectionEnd: end = null } = control;
  const isText = start !== null;
  switch (event.key) {
    case 'ArrowUp':
      return control.matches(choosing) ? undefined : 'up';
    case 'ArrowDown':
      return control.matches(choosing) ? undefined : 'down';
    case 'Enter':
      if ((!isText && !control.matches(passed)) || control.matches(choosing)) return undefined;
      return event.shiftKey ? 'up' : 'down';
    case 'Tab':
      return event.shiftKey ? 'previous' : 'next';
    // Within a text these move the caret; at its ends, and while all of it is selected, the cell.
    case 'ArrowLeft':
      return !event.shiftKey && (!isText || start === 0) ? 'left' : undefined;
    case 'ArrowRight':
      return !event.shiftKey && (!isText || end === control.value.length) ? 'right' : undefined;
    default:
      return undefined;
  }
}
