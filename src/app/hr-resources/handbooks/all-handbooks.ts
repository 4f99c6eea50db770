/*
 * Lists handbooks in a dialog, with a heading and a table for each group and a link on each
 * handbook's name. It only displays its inputs: the opener builds the groups, as handbookGroups
 * does, and so decides on their order and on leaving out empty ones. A group marked isAddenda gets
 * no header row and no cells for state and language, so its rows hold just the link.
 */
import { Component, input } from '@angular/core';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';
import type { HandbookGroup } from './handbook';

/**
 * The position-relative on each row bounds its stretched link, which makes the whole row
 * clickable; without it the links would spread over a common larger area and cover each other.
 */
@Component({
  selector: 'app-all-handbooks',
  imports: [DialogFrame, Icon, WebLink],
  template: `
    <app-dialog-frame [title]="title()">
      @for (group of groups(); track $index) {
        <h2>{{ group.heading }}</h2>
        <table class="table mb-4">
          @if (!group.isAddenda) {
            <thead>
              <tr>
                @for (column of columns(); track $index) {
                  <th scope="col">{{ column }}</th>
                }
              </tr>
            </thead>
          }
          <tbody>
            @for (row of group.rows; track $index) {
              <tr class="position-relative">
                @if (!group.isAddenda) {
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
    </app-dialog-frame>
  `,
  styles: `
    .table {
      --bs-table-bg: transparent;
    }
  `,
})
export class AllHandbooks {
  readonly title = input.required<string>();
  readonly groups = input.required<readonly HandbookGroup[]>();
  /** What state, language and name of a handbook are called. */
  readonly columns = input.required<readonly string[]>();
}
