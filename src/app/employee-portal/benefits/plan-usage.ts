import { Component, computed, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { formatMoney, readMoney } from '../../core/money/money';
import type { Accumulators } from './employee-benefits-plan-service';

const people = [
  { whose: 'Individual', name: 'txt_ind' },
  { whose: 'Family', name: 'txt_fam' },
] as const;
const networks = ['', 'OutOfNetwork'] as const;

/** What a medical plan's deductibles and limits are, and how much of them has been reached. */
@Component({
  selector: 'app-plan-usage',
  template: `
    <div class="table-responsive mb-3" tabindex="0" role="region" [attr.aria-label]="texts().title">
      <table class="table mb-0">
        <thead>
          <tr>
            <th scope="col">{{ texts().title }}</th>
            <th scope="colgroup" colspan="2">{{ texts().txt_in }}</th>
            <th scope="colgroup" colspan="2">{{ texts().txt_out }}</th>
          </tr>
        </thead>
        @for (group of groups(); track group.name) {
          <tbody>
            <tr class="group">
              <th scope="rowgroup">{{ group.name }}</th>
              @for (network of networks; track network) {
                <th scope="col">
                  <abbr [title]="texts().txt_ytd_long">{{ texts().txt_ytd }}</abbr>
                </th>
                <th scope="col">
                  <abbr [title]="texts().txt_oopm_long">{{ texts().txt_oopm }}</abbr>
                </th>
              }
            </tr>
            @for (row of group.rows; track row.name) {
              <tr>
                <th scope="row">{{ row.name }}</th>
                @for (amount of row.amounts; track $index) {
                  <td>{{ amount }}</td>
                }
              </tr>
            }
          </tbody>
        }
      </table>
    </div>
  `,
  styles: `
    th {
      font-weight: 500;
    }

    th:not(:first-child),
    td {
      text-align: right;
    }

    .group > * {
      background: #d6d6d6;
    }

    @media (width < 576px) {
      .table {
        font-size: 0.8125rem;
      }

      th,
      td {
        padding-inline: 0.25rem;
      }
    }
  `,
})
export class PlanUsage {
  readonly usage = input.required<Accumulators>();

  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_benefits_card().usage);
  protected readonly networks = networks;

  protected readonly groups = computed(() => {
    const [usage, texts] = [this.usage(), this.texts()];
    const money = (field: keyof Accumulators) => formatMoney(readMoney(usage[field]) ?? 0);
    return people.map(({ whose, name }) => ({
      name: texts[name],
      rows: [
        {
          name: texts.txt_sat,
          amounts: networks.flatMap((network) => [
            money(`${whose}DeductibleSatisfied${network}`),
            money(`${whose}OopSatisfied${network}`),
          ]),
        },
        {
          name: texts.txt_ded,
          amounts: networks.flatMap((network) => [
            money(`${whose}Deductible${network}`),
            money(`${whose}OopMax${network}`),
          ]),
        },
      ],
    }));
  });
}
