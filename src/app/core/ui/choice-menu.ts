import { Component, input, model } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { Icon, type IconName } from './icon/icon';

export interface Choice<Id> {
  id: Id;
  text: string;
}

/**
 * A button whose menu filters or sorts a list. Unlike a select box it keeps its name.
 *
 *     <app-choice-menu label="Sort By" icon="sort-down" [choices]="sortings" [(chosen)]="sorting" />
 */
@Component({
  selector: 'app-choice-menu',
  imports: [Icon, NgbDropdownModule],
  template: `
    <div ngbDropdown [placement]="['bottom-end', 'bottom-start']">
      <button type="button" class="btn btn-outline-primary" ngbDropdownToggle>
        <app-icon [name]="icon()" /> {{ label() }}
      </button>
      <div ngbDropdownMenu>
        @for (choice of choices(); track choice.id) {
          <button
            type="button"
            ngbDropdownItem
            [attr.aria-current]="choice.id === chosen()"
            (click)="chosen.set(choice.id)"
          >
            {{ choice.text }}
            @if (choice.id === chosen()) {
              <app-icon class="ms-1" name="check-lg" />
            }
          </button>
        }
      </div>
    </div>
  `,
})
export class ChoiceMenu<Id> {
  readonly label = input.required<string>();
  readonly icon = input.required<IconName>();
  readonly choices = input.required<readonly Choice<Id>[]>();
  readonly chosen = model<Id>();
}
