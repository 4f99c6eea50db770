/*
 * Sorts handbooks into three groups by their client id and shows them in a dialog, a table for
 * each group that has rows. handbookGroups does the sorting, and the component adds the order of
 * display and drops empty groups. readHandbook is a separate step that the component does not
 * call, so rows must pass through it beforehand if core handbooks are to show ALL as their state.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Handbook } from '../../client-portal/client-soap-service';
import { I18 } from '../../core/i18n/i18';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import { Icon } from '../../core/ui/icon/icon';
import { byText } from '../../core/ui/text/text-order';
import { WebLink } from '../../core/ui/text/web-link';

/** A core handbook holds for all states; an addendum belongs to none of the companies. */
export function readHandbook(row: Handbook): Handbook {
  // A core row is copied rather than changed; other rows come back as the same object.
  return isCore(row) ? { ...row, state: 'ALL' } : row;
}

/**
 * Strict comparison matters: with loose equality the number 0 would equal the empty string, and a
 * core handbook would pass for an addendum.
 */
const isAddendum = ({ handbookClientId: id }: Handbook) => id === null || id === '';
/**
 * The id may arrive as text or as a number, so both forms of zero count.
 */
const isCore = ({ handbookClientId: id }: Handbook) => id === '0' || id === 0;

/** The handbooks of the company's states, those for everybody, and what was added to them. */
export function handbookGroups(rows: readonly Handbook[]) {
  // No row lands in two groups: ids 0, null and 12 go to core, addenda and state in turn. Sorting
  // works on the filtered copy, which leaves the readonly input untouched; a row without a state
  // sorts as empty text.
  return {
    txt_state: rows
      .filter((row) => !isAddendum(row) && !isCore(row))
      .sort(byText(({ state }) => state ?? '')),
    txt_core: rows.filter(isCore),
    txt_addenda: rows.filter(isAddendum),
  };
}

/**
 * Addenda have no state or language to show, so their table keeps just the link column and has no
 * head. The stretched link makes the whole row clickable, for which the row must stay
 * position-relative.
 */
@Component({
  selector: 'app-all-handbooks',
  imports: [DialogFrame, Icon, WebLink],
  template: `
    <app-dialog-frame [title]="texts().txt_han_doc">
      @for (group of groups(); track group.name) {
        <h2>{{ texts()[group.name] }}</h2>
        <table class="table table-hover mb-4">
          @if (group.name !== 'txt_addenda') {
            <thead>
              <tr>
                <th scope="col">{{ i18.comp_common().profile_address.txt_state }}</th>
                <th scope="col">{{ texts().txt_lang }}</th>
                <th scope="col">{{ texts().txt_handb }}</th>
              </tr>
            </thead>
          }
          <tbody>
            @for (row of group.rows; track $index) {
              <tr class="position-relative">
                @if (group.name !== 'txt_addenda') {
                  <td>{{ row.state }}</td>
                  <td>{{ row.language }}</td>
                }
                <td class="w-100">
                  <a class="stretched-link" [appWebLink]="row.handbookLink"
                    >{{ row.formName }} <app-icon name="download"
                  /></a>
                </td>
              </tr>
            }
          </tbody>
        </table>
      }
      <button dialogFooter type="button" class="btn btn-primary" (click)="dialog.dismiss()">
        {{ i18.comp_controls().txt_cls }}
      </button>
    </app-dialog-frame>
  `,
  styles: `
    .table {
      --bs-table-bg: transparent;
    }
  `,
})
export class AllHandbooks {
  readonly handbooks = input.required<readonly Handbook[]>();

  protected readonly dialog = inject(DialogHandle);
  protected readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_hr().Handbooks);

  /**
   * The tuple sets the order on screen. Its names are keys of both the groups and the texts, so a
   * new group needs an entry in each.
   */
  protected readonly groups = computed(() => {
    const groups = handbookGroups(this.handbooks());
    return (['txt_state', 'txt_core', 'txt_addenda'] as const)
      .map((name) => ({ name, rows: groups[name] }))
      .filter(({ rows }) => rows.length);
  });
}
