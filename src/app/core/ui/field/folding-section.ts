import { Component, computed, contentChildren, input, linkedSignal } from '@angular/core';
import { FormField } from '@angular/forms/signals';

/** A part of a long form that opens and closes by its heading; what is wrong in it stays in view. */
@Component({
  selector: 'app-folding-section',
  template: `
    <details
      #details
      class="border rounded bg-white"
      [open]="isOpen() || hasFault()"
      (toggle)="isOpen.set(details.open)"
    >
      <summary class="px-3 py-2" (click)="keepFault($event)">
        <h2 class="h6 d-inline mb-0">{{ heading() }}</h2>
      </summary>
      <div class="p-3 pt-2"><ng-content /></div>
    </details>
  `,
  host: { class: 'd-block' },
})
export class FoldingSection {
  readonly heading = input.required<string>();
  /** At the start. */
  readonly open = input(false);

  protected readonly isOpen = linkedSignal(this.open);
  private readonly fields = contentChildren(FormField, { descendants: true });
  protected readonly hasFault = computed(() =>
    this.fields().some(({ state }) => state().touched() && state().invalid()),
  );

  protected keepFault(click: Event): void {
    if (this.hasFault()) click.preventDefault();
  }
}
