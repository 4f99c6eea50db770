import {
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  Signal,
} from '@angular/core';
import type { DisabledReason, FormUiControl, ValidationError } from '@angular/forms/signals';
import { joined } from '../text/texts';
import { WORDS } from '../words';
import { focusFirst } from './focus-first';
import { Pointer } from './pointer';
import { reason } from './reason';

let fields = 0;
const drawn = new WeakMap<Element, Field>();

/** The field that the element is. */
export function fieldAt(element: Element): Field | undefined {
  return drawn.get(element);
}

/**
 * What all form fields take. A screen gives a label and at times a hint; `[formField]` binds the rest to
 * the rules of the form. Without a form, `[(value)]` does:
 *
 * ```html
 * <app-text-field label="Description" [formField]="form.description" />
 * <app-date-field label="Paid until" [(value)]="until" />
 * ```
 */
@Directive({ host: { class: 'd-block' } })
export abstract class Field implements Omit<FormUiControl<unknown>, 'min' | 'max'> {
  readonly label = input.required<string>();
  /** For a field that its place explains: only screen readers hear the label. */
  readonly hideLabel = input(false, { transform: booleanAttribute });
  /** Stands below the field, also beside what is wrong with it. */
  readonly hint = input('');
  readonly inputId = input(`field-${++fields}`);

  readonly required = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly disabledReasons = input<readonly Pick<DisabledReason, 'message'>[]>([]);
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly touched = input(false);
  readonly errors = input<readonly ValidationError[]>([]);
  /** Marks it where something beside it tells what is wrong. */
  readonly isWrong = input(false);
  readonly touch = output<void>();

  readonly isLocked = computed(() => this.disabled() || this.readonly());
  /** Why the field can't be used, or what is wrong with it; the latter only once the user has left it. */
  readonly lockReason = computed(() => this.disabledReasons()[0]?.message);
  readonly fault = computed(() => {
    // A text that isn't read yet breaks other rules as well.
    const [error] = this.isLeft() ? [...this.unreadable(), ...this.errors()] : [];
    return error && reason(error, this.words());
  });

  protected readonly words = inject(WORDS);
  private readonly pointer = inject(Pointer);
  private readonly destroyRef = inject(DestroyRef);
  /** A typed text that the control can't read. */
  readonly unreadable: Signal<readonly ValidationError[]> = signal([]);
  private readonly isLeft = linkedSignal(() => this.touched());
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    drawn.set(this.host, this);
  }

  /** For a text about it elsewhere: its group, as the details of a row, tells it from others with its label. */
  fullName(): string {
    const group = this.host.closest('[role=group]')?.getAttribute('aria-label');
    return joined(', ', group, this.label());
  }

  /** How the field shows the value, for a text about it. */
  textOf(value: unknown): string {
    return String(value ?? '');
  }

  leave(): void {
    // A fault that shows pushes down what is below, as the button that the user presses.
    this.pointer.afterwards(() => {
      if (this.destroyRef.destroyed) return;
      this.isLeft.set(true);
      this.touch.emit();
    });
  }

  focus(): void {
    const control = this.host.querySelector<HTMLElement>('input, textarea');
    if (control) focusFirst([control]);
  }
}
