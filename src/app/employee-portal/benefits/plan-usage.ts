/*
 * Shows two tables for a medical plan, one inside and one outside the network, each with a group
 * for the individual and one for the family. Everything is computed from the one input and the
 * texts, so a new plan or language rebuilds the tables. The fields to read are found by putting
 * their names together from whose they are, what they measure and the network.
 */
import { Component, computed, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { formatMoney } from '../../core/money/money';
import type { Accumulators } from './employee-benefits-plan-service';

/** What a medical plan's deductibles and limits are, and how much of them has been reached. */
@Component({
  selector: 'app-plan-usage',
  template: `
    <h2 class="h6">{{ texts().title }}</h2>
    <div class="networks">
      @for (network of networks(); track network.name) {
        <table class="table caption-top">
          <caption>
            {{
              network.name
            }}
          </caption>
          @for (group of network.groups; track group.name) {
            <tbody>
              <tr class="group">
                <th scope="rowgroup">{{ group.name }}</th>
                <th scope="col">
                  <abbr [title]="texts().txt_ytd_long">{{ texts().txt_ytd }}</abbr>
                </th>
                <th scope="col">
                  <abbr [title]="texts().txt_oopm_long">{{ texts().txt_oopm }}</abbr>
                </th>
              </tr>
              @for (row of group.rows; track row.name) {
                <tr>
                  <th scope="row">{{ row.name }}</th>
                  <td>{{ row.deductible }}</td>
                  <td>{{ row.limit }}</td>
                </tr>
              }
            </tbody>
          }
        </table>
      }
    </div>
  `,
  styles: `
    /* Beside each other where there is room. */
    .networks {
      display: flex;
      flex-wrap: wrap;
      gap: 0 1.5rem;
    }

    .table {
      --bs-table-bg: transparent;
      flex: 1 1 17rem;
      width: auto;
    }

    th {
      font-weight: 400;
    }

    th:not(:first-child),
    td {
      /* Phones have just room for the Spanish names. */
      padding-left: 0.5rem;
      text-align: right;
    }

    .group > * {
      background: #d6d6d6;
      font-weight: 500;
    }
  `,
})
export class PlanUsage {
  /**
   * A required input can't be read before Angular has set it. The computed fields below read it
   * when the template asks for them, which is late enough.
   */
  readonly usage = input.required<Accumulators>();

  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_benefits_card().usage);

  /**
   * The template tracks the tables by name, so the two texts have to differ.
   */
  protected readonly networks = computed(() => {
    const texts = this.texts();
    return [
      { name: texts.txt_in, groups: this.groupsOf('') },
      { name: texts.txt_out, groups: this.groupsOf('OutOfNetwork') },
    ];
  });

  /**
   * The network is the tail of the field names; inside the network nothing is added.
   */
  private groupsOf(network: '' | 'OutOfNetwork') {
    const [texts, usage] = [this.texts(), this.usage()];
    // The type keeps the names in step with Accumulators: one that isn't a field there doesn't
    // compile.
    const money = (field: keyof Accumulators) => formatMoney(usage[field]);
    // For 'Family' and 'OutOfNetwork' the first row reads FamilyDeductibleSatisfiedOutOfNetwork
    // and FamilyOopSatisfiedOutOfNetwork, the second FamilyDeductibleOutOfNetwork and
    // FamilyOopMaxOutOfNetwork.
    const rowsOf = (whose: 'Individual' | 'Family') => [
      {
        name: texts.txt_sat,
        deductible: money(`${whose}DeductibleSatisfied${network}`),
        limit: money(`${whose}OopSatisfied${network}`),
      },
      {
        name: texts.txt_ded,
        deductible: money(`${whose}Deductible${network}`),
        limit: money(`${whose}OopMax${network}`),
      },
    ];
    return [
      { name: texts.txt_ind, rows: rowsOf('Individual') },
      { name: texts.txt_fam, rows: rowsOf('Family') },
    ];
  }
}
