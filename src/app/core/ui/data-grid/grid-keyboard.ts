/** A cell by its place among all rows of the page and all columns shown. */
export interface CellPlace {
  row: number;
  column: number;
}

export type Direction = 'up' | 'down' | 'next' | 'previous';

/** What the keyboard asks of its grid. */
export interface KeyboardActions {
  /** The focus came into a row, or into what its detail holds. */
  enterRow(row: number): void;
  enterCell(place: CellPlace): void;
  commit(place: CellPlace, text: string): void;
  /** Answers whether there was an editor to go to. */
  move(from: CellPlace, to: Direction): boolean;
  chooseRow(row: number): void;
}

/**
 * The keys of rows and open editors, and the committing of what was typed, heard once for the whole
 * table and outside of the template: a keystroke in a cell redraws nothing.
 */
export class GridKeyboard {
  private textBefore = '';
  private typed = false;

  constructor(
    private readonly host: HTMLElement,
    private readonly grid: KeyboardActions,
    signal: AbortSignal,
  ) {
    const listen = <Type extends keyof HTMLElementEventMap>(
      type: Type,
      handle: (editor: HTMLInputElement, event: HTMLElementEventMap[Type]) => void,
    ) =>
      host.addEventListener(
        type,
        (event) => {
          const editor = event.target as HTMLInputElement;
          if (editor.dataset['column'] && this.isOwn(editor)) handle(editor, event);
        },
        { signal },
      );

    host.addEventListener('focusin', (event) => this.enterRow(event), { signal });
    host.addEventListener('keydown', (event) => this.pressRow(event), { signal });
    listen('focusin', (editor) => {
      this.begin(editor);
      this.grid.enterCell(placeOf(editor));
    });
    listen('focusout', (editor) => this.commit(editor));
    listen('keydown', (editor, event) => this.press(editor, event));
    listen('input', () => (this.typed = true));
    listen('beforeinput', (editor, event) => {
      if (!this.typed) this.textBefore = editor.value;
      if (editor.inputMode === 'decimal' && !staysNumber(editor, event.data))
        event.preventDefault();
    });
  }

  /** A row's detail may hold a grid with rows and editors of its own. */
  private isOwn(element: HTMLElement): boolean {
    return element.closest('[data-grid]') === this.host;
  }

  private enterRow(event: Event) {
    let line = (event.target as HTMLElement).closest<HTMLElement>('[data-index]');
    while (line && !this.isOwn(line)) {
      line = line.parentElement?.closest<HTMLElement>('[data-index]') ?? null;
    }
    if (line) this.grid.enterRow(Number(line.dataset['index']));
  }

  private pressRow(event: KeyboardEvent) {
    const line = event.target as HTMLElement;
    if (line.localName !== 'tr' || !this.isOwn(line)) return;
    if (event.key === 'Enter' || event.key === ' ') {
      this.grid.chooseRow(Number(line.dataset['index']));
    } else if (event.key === 'ArrowDown' || event.key === 'ArrowUp') {
      const next =
        event.key === 'ArrowDown' ? line.nextElementSibling : line.previousElementSibling;
      (next as HTMLElement | null)?.focus();
    } else return;
    event.preventDefault();
  }

  private begin(editor: HTMLInputElement) {
    this.textBefore = editor.value;
    this.typed = false;
    editor.select();
  }

  private commit(editor: HTMLInputElement) {
    const text = editor.value;
    if (!this.typed || text === this.textBefore) return;
    this.typed = false;
    // The screen decides what the cell holds now; until it is drawn again it holds what it held.
    editor.value = this.textBefore;
    this.grid.commit(placeOf(editor), text);
  }

  private press(editor: HTMLInputElement, event: KeyboardEvent) {
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return;
    if (event.key === 'Enter') this.commit(editor);
    const to = directionOf(event, editor);
    if (to && this.grid.move(placeOf(editor), to)) {
      event.preventDefault();
    } else if (event.key === 'Enter') {
      this.begin(editor);
    } else if (event.key === 'Escape' && editor.value !== this.textBefore) {
      event.stopPropagation();
      editor.value = this.textBefore;
      editor.select();
    }
  }
}

function placeOf(editor: HTMLInputElement): CellPlace {
  const line = editor.closest<HTMLElement>('[data-index]');
  return { row: Number(line?.dataset['index']), column: Number(editor.dataset['column']) };
}

function directionOf(event: KeyboardEvent, editor: HTMLInputElement): Direction | undefined {
  const { selectionStart: start, selectionEnd: end, value } = editor;
  switch (event.key) {
    case 'ArrowUp':
      return 'up';
    case 'ArrowDown':
      return 'down';
    case 'Enter':
      return event.shiftKey ? 'up' : 'down';
    case 'Tab':
      return event.shiftKey ? 'previous' : 'next';
    // Within a text these move the caret; at its ends, and while all of it is selected, the cell.
    case 'ArrowLeft':
      return !event.shiftKey && start === 0 ? 'previous' : undefined;
    case 'ArrowRight':
      return !event.shiftKey && end === value.length ? 'next' : undefined;
    default:
      return undefined;
  }
}

function staysNumber(editor: HTMLInputElement, typed: string | null): boolean {
  if (!typed) return true;
  const before = editor.value.slice(0, editor.selectionStart ?? 0);
  const after = editor.value.slice(editor.selectionEnd ?? 0);
  return /^\s*-?\$?[\d,]*\.?\d*\s*$/.test(before + typed + after);
}
