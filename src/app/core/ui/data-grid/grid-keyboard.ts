import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** A cell by its place among all rows of the page and all columns shown. */
export interface CellPlace {
  row: number;
  column: number;
}

export interface CellMove {
  from: CellPlace;
  to: 'up' | 'down' | 'next' | 'previous';
  /** Whoever moves the focus prevents what the key would do. */
  event: Event;
}

/**
 * The keys of rows and open editors, and the committing of what was typed, heard once for the whole
 * table and outside of the template: a keystroke in a cell redraws nothing.
 */
@Directive({ selector: '[appGridKeyboard]' })
export class GridKeyboard {
  readonly entered = output<CellPlace>();
  readonly committed = output<CellPlace & { text: string }>();
  readonly moved = output<CellMove>();
  /** Place of a row that is selected by Enter or the space bar. */
  readonly rowChosen = output<number>();

  private textBefore = '';
  private typed = false;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const listeners = new AbortController();
    const listen = <Type extends keyof HTMLElementEventMap>(
      type: Type,
      handle: (editor: HTMLInputElement, event: HTMLElementEventMap[Type]) => void,
    ) =>
      host.addEventListener(
        type,
        (event) => {
          const editor = event.target as HTMLInputElement;
          // A row's detail may hold a grid with editors of its own.
          const isOwn = editor.dataset['column'] && editor.closest('[appGridKeyboard]') === host;
          if (isOwn) handle(editor, event);
        },
        { signal: listeners.signal },
      );
    inject(DestroyRef).onDestroy(() => listeners.abort());

    listen('focusin', (editor) => {
      this.begin(editor);
      this.entered.emit(placeOf(editor));
    });
    listen('focusout', (editor) => this.commit(editor));
    listen('keydown', (editor, event) => this.press(editor, event));
    host.addEventListener('keydown', (event) => this.pressRow(event), { signal: listeners.signal });
    listen('input', () => (this.typed = true));
    listen('beforeinput', (editor, event) => {
      if (!this.typed) this.textBefore = editor.value;
      if (editor.inputMode === 'decimal' && !staysNumber(editor, event.data))
        event.preventDefault();
    });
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
    this.committed.emit({ ...placeOf(editor), text });
  }

  private pressRow(event: KeyboardEvent) {
    const line = event.target as HTMLElement;
    if (line.localName !== 'tr' || line.tabIndex < 0) return;
    if (event.key === 'Enter' || event.key === ' ') {
      this.rowChosen.emit(Number(line.dataset['index']));
    } else if (event.key === 'ArrowDown' || event.key === 'ArrowUp') {
      const next =
        event.key === 'ArrowDown' ? line.nextElementSibling : line.previousElementSibling;
      (next as HTMLElement | null)?.focus();
    } else return;
    event.preventDefault();
  }

  private press(editor: HTMLInputElement, event: KeyboardEvent) {
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return;
    const to = directionOf(event, editor);
    if (to) {
      if (event.key === 'Enter') this.commit(editor);
      this.moved.emit({ from: placeOf(editor), to, event });
      if (event.key === 'Enter' && document.activeElement === editor) this.begin(editor);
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

function directionOf(event: KeyboardEvent, editor: HTMLInputElement): CellMove['to'] | undefined {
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
