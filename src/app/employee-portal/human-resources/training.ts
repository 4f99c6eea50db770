/*
 * Supplies the shared training card with the employee portal's texts and decides whether it gets a
 * website text.
 */
import { Component, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { I18 } from '../../core/i18n/i18';
import { TrainingCard } from '../../hr-resources/training/training-card';

@Component({
  selector: 'app-hr-training',
  imports: [TrainingCard],
  template: `
    @let texts = i18.comp_hr().Training;
    <app-training-card
      [heading]="texts.txt_trn"
      [text]="texts.txt_trng_desc"
      [coursesText]="texts.txt_courses"
      [headings]="[i18.comp_discounts().txt_feature, i18.comp_common().txt_add_inf]"
      [websiteText]="hasELearning() ? i18.comp_hr().txt_web : ''"
    />
  `,
})
export class Training {
  protected readonly i18 = inject(I18);
  /**
   * Without this grant the card is still shown, but with an empty website text in place of the
   * button's caption.
   */
  protected readonly hasELearning = granted((access) =>
    access.isAllowAccessESWSecondary('ELEARNINGSUB'),
  );
}
