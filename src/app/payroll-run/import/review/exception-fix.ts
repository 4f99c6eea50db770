/*
 * Shows a text field with an optional box, or a select box, as the exception's `fix` asks, and
 * writes each choice straight to the ImportReview. What is shown is computed from the choice read
 * back from there; only the text typed before a line was left out is remembered here. An entry
 * that creates a code is not stored as a choice but emitted as `newCode`, for the parent to act
 * on.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { numberPad } from '../../../core/ui/field/number-pad';
import { TypedOver } from '../../../core/ui/field/typed-over';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import {
  doNotImport,
  isNewCode,
  type FixListName,
  type FixLists,
  type NewCodeKind,
} from './fix-lists';
import { nameOf, type ImportException } from './import-exceptions';
import type { ImportReview } from './import-review';

/** Takes the correction of an exception: from a list, or typed beside a box that leaves it out. */
@Component({
  selector: 'app-exception-fix',
  imports: [SelectBox, TypedOver],
  template: `
    @if (isTyped()) {
      <input
        #field
        class="form-control"
        autocomplete="off"
        [attr.inputmode]="exception().fix === 'number' ? numberPad : null"
        [attr.aria-label]="label()"
        [attr.aria-invalid]="isInvalid()"
        [class.is-invalid]="isInvalid()"
        [disabled]="isLeftOut()"
        [appTypedOver]="typed()"
        (input)="choose(field.value.trim())"
      />
      @if (lists().canLeaveOut) {
        <label class="form-check mb-0">
          <input
            #box
            type="checkbox"
            class="form-check-input"
            [checked]="isLeftOut()"
            (change)="leaveOut(box.checked)"
          />
          {{ doNotImport }}
        </label>
      }
    } @else {
      <app-select-box
        #list
        hideLabel
        placeholder="SELECT"
        [label]="label()"
        [options]="options()"
        [value]="choice()"
        (picked)="pick($event, list)"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 0.25rem 0.75rem;
      align-items: center;
    }

    input.form-control {
      flex: 1 1 6rem;
      min-width: 6rem;
    }

    app-select-box {
      flex: 1;
    }
  `,
})
export class ExceptionFix {
  readonly review = input.required<ImportReview>();
  readonly lists = input.required<FixLists>();
  readonly exception = input.required<ImportException>();
  /** The user wants a code that the client doesn't have yet. */
  readonly newCode = output<NewCodeKind>();

  protected readonly doNotImport = doNotImport;
  protected readonly numberPad = numberPad();
  protected readonly choice = computed(() => this.review().choiceOf(this.exception()));
  protected readonly isLeftOut = computed(() => this.choice() === doNotImport);
  /** Whoever leaves a line out may change their mind. */
  protected readonly typed = linkedSignal<string, string>({
    source: this.choice,
    // With '12.5' typed, a tick turns the choice into 'DO NOT IMPORT' while this stays '12.5',
    // ready for the untick. An exception that is left out from the start has no earlier value and
    // gives ''.
    computation: (choice, before) => (choice === doNotImport ? (before?.value ?? '') : choice),
  });
  protected readonly isInvalid = computed(() => this.review().isInvalid(this.exception()));
  /**
   * An exception without a fix counts as '' and so gets the select box.
   */
  protected readonly isTyped = computed(() =>
    ['text', 'number'].includes(this.exception().fix ?? ''),
  );
  protected readonly label = computed(() => `Correct ${nameOf(this.exception())}`);
  protected readonly options = computed(() => {
    // Dates and employees are dealt with first because they are no names of code lists; the cast
    // at the end relies on that.
    const { fix, isClientCode, lines } = this.exception();
    // The first line speaks for the whole exception, so `lines` must not be empty: taking it apart
    // would throw.
    const [{ payGroupStartDate, payGroupEndDate }] = lines;
    if (fix === 'dates') return this.lists().ofPeriod(payGroupStartDate, payGroupEndDate);
    if (fix === 'employees') return this.review().employeesNotImported();
    // Only the lists for client codes can hold entries that create a code; a single line gets the
    // same codes without them.
    const lists = isClientCode ? this.lists().ofClientCodes() : this.lists().ofLines();
    return lists.get(fix as FixListName);
  });

  /**
   * An empty string means that nothing is chosen.
   */
  protected choose(choice: string): void {
    this.review().choose(this.exception(), choice);
  }

  /**
   * A linked signal is computed only when read. If '12.5' and the tick came between two reads,
   * `typed` would see just the mark for leaving out and fall back to the value before '12.5'.
   */
  protected leaveOut(isLeftOut: boolean): void {
    // Read also before a tick: it may follow the typing at once.
    const typed = this.typed();
    this.choose(isLeftOut ? doNotImport : typed);
  }

  /** Until a new code exists, nothing is chosen. */
  protected pick(choice: string, list: SelectBox<string, string>): void {
    const isNew = isNewCode(choice);
    // Picking ADD_DEPARTMENT, for example, clears an earlier choice in the review, so the entry's
    // own name never gets there as a code.
    this.choose(isNew ? '' : choice);
    if (!isNew) return;
    // If the choice was '' already, the binding sees no change and would leave the picked entry
    // showing, so the box is emptied directly.
    list.value.set('');
    this.newCode.emit(choice);
  }
}
