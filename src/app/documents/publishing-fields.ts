/*
 * Draws the checkboxes and dates of a publishing form that the parent makes and passes in, so what
 * the user enters lands in the parent's form and nothing is sent from here. A change of the first
 * checkbox also clears what no longer fits the new choice.
 */
import { Component, computed, inject, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { I18 } from '../core/i18n/i18';
import { DateField } from '../core/ui/date-field/date-field';
import type { DocumentStore } from './document-store';
import type { PublishingForm } from './publishing-form';

/** The fields of a `PublishingForm`. */
@Component({
  selector: 'app-publishing-fields',
  imports: [DateField, FormField],
  template: `
    @let fields = form().fields;
    @let texts = store().texts;
    <label class="form-check">
      <input
        type="checkbox"
        class="form-check-input"
        [formField]="fields.publish"
        (change)="togglePublish()"
      />
      {{ texts.publish }}
    </label>
    <label class="form-check">
      <input type="checkbox" class="form-check-input" [formField]="fields.notify" />
      {{ form().notifiedOn() ? texts.notified + ' ' + form().notifiedOn() : texts.notify }}
    </label>
    <div class="row row-cols-sm-2 g-3 mt-0">
      <app-date-field [label]="words().txt_start" [formField]="fields.start" />
      <app-date-field [label]="words().txt_end" [formField]="fields.end" />
    </div>
  `,
})
export class PublishingFields {
  private readonly i18 = inject(I18);
  protected readonly words = computed(() => this.i18.comp_doc_forms().documents);
  readonly form = input.required<PublishingForm>();
  readonly store = input.required<DocumentStore>();
  /** The document is stored already; a new one starts without dates whenever it is published. */
  readonly isStored = input(false);

  /**
   * Runs on the change event, when the field already holds the new choice.
   */
  protected togglePublish(): void {
    const { fields, notifiedOn } = this.form();
    const isPublished = fields.publish().value();
    if (!this.isStored() && isPublished) {
      fields.start().reset(null);
      fields.end().reset(null);
    }
    // The form keeps the notify box disabled while a notified date is set. Emptying '03/08/2026'
    // here lets the user tell the employees again after the document is published anew. The typed
    // dates stay in the form, which leaves them out of its value.
    if (this.isStored() && !isPublished) {
      notifiedOn.set('');
      fields.notify().value.set(false);
    }
  }
}
