import { Component, computed, ElementRef, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { Entries } from '../../core/ui/field/entries';
import { SelectBox } from '../../core/ui/select-box/select-box';
import type { HeaderCompany } from '../header/header-state';
import { Switching } from './switching';

/** Names the company that the user works for; who has several finds another by typing. */
@Component({
  selector: 'app-company-picker',
  imports: [SelectBox],
  template: `
    @if (options().length > 1) {
      @defer (on immediate) {
        <app-select-box
          #picker
          leadsFirst
          hideLabel
          [label]="i18.comp_nav_menu().txt_company"
          [options]="options()"
          [value]="switching.selectedCompany()"
          (valueChange)="choose($event, picker)"
          (touch)="picker.forget()"
        />
      }
    } @else {
      <div class="text-truncate">{{ nameOf(switching.selectedCompany()) }}</div>
    }
  `,
  styles: `
    :host {
      flex: 1;
      min-width: 0;
    }
    app-select-box {
      max-width: 24rem;
    }
    /* While the user chooses, the field gets the whole width of a phone. */
    @media (max-width: 767.98px) {
      app-select-box:has([aria-expanded='true']) {
        position: absolute;
        inset: 0.375rem 1rem auto;
        max-width: none;
      }
    }
  `,
  // No page sends it.
  providers: [Entries],
})
export class CompanyPicker {
  protected readonly i18 = inject(I18);
  protected readonly switching = inject(Switching);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly options = computed(() =>
    this.switching.companies().map((value) => ({ value, text: this.nameOf(value) })),
  );

  protected nameOf({ text, client_id }: HeaderCompany): string {
    return text ? `${text} (${client_id})` : client_id;
  }

  /** Only by Enter or a click: who has typed into the field and left it gets the own company back. */
  protected async choose(
    company: HeaderCompany,
    field: SelectBox<HeaderCompany, HeaderCompany>,
  ): Promise<void> {
    const own = this.switching.selectedCompany();
    if (company === own) return;
    if (this.host.contains(document.activeElement)) await this.switching.companyData(company);
    // The user may have stayed.
    if (this.switching.selectedCompany() === own) field.value.set(own);
  }
}
