import { Component, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';

/** Why a plan that was chosen may not show yet. */
@Component({
  selector: 'app-active-plans-note',
  template: ` <p class="small"><span class="text-danger">*</span> {{ texts().txt_active }}</p> `,
})
export class ActivePlansNote {
  protected readonly texts = inject(I18).comp_benefits;
}
