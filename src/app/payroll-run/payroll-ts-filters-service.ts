/*
 * Keeps the state of the timesheet filters: the options on offer, what is chosen, and the employee
 * ids the grid is limited to. The choice is held in three shapes that have to change together: a
 * flat list, codes by filter and whole options by filter. Whoever changes the choice has to set
 * the ids separately, since nothing here derives them from it.
 */
import { Service } from '@angular/core';
import {
  DisplayAlertMessageService,
  type MessageType,
} from '../core/messages/display-alert-message-service';
import type { DialogHandle } from '../core/ui/dialog/dialog-handle';
import { ofCompany } from '../core/session/memory';

/**
 * Gives both the FilterName type and the keys of every record built by each(). The column widths
 * below allow for five names.
 */
const filterNames = ['departments', 'divisions', 'locations', 'projects', 'shifts'] as const;
export type FilterName = (typeof filterNames)[number];

export interface FilterOption {
  type: FilterName;
  code: string;
  description: string;
  employeeCount: number;
}

/**
 * Choosing department "10" puts its option into the flat list, "10" under departments in the
 * grouped codes, and the option itself under departments in the grouped objects.
 */
export interface FilterChoice {
  selectedFilterOptionItems: FilterOption[];
  selectedFilterOptionsGrouped: Record<FilterName, string[]>;
  selectedFilterOptionsGroupedObjects: Record<FilterName, FilterOption[]>;
}

/** What the user filters a timesheet by; both entry grids show the same employees. */
@Service()
export class PayrollTsFiltersService {
  /**
   * Starts with null for each filter, which the type keeps apart from an empty list of options.
   */
  readonly filterOptions = ofCompany<Record<FilterName, FilterOption[] | null>>(each(() => null));
  /** How many of the filters have options */
  readonly availableFilterCount = ofCompany(0);

  readonly selectedFilterOptionItems = ofCompany<FilterOption[]>([]);
  readonly selectedFilterOptionsGrouped = ofCompany(each<string[]>(() => []));
  readonly selectedFilterOptionsGroupedObjects = ofCompany(each<FilterOption[]>(() => []));
  /** The choice to return to when the dialog is closed without applying */
  readonly previousSelectedObj = ofCompany<FilterChoice>(noChoice());

  /** Ids of the employees that the grid shows; none means all. */
  readonly gridFilterExpression = ofCompany<string[]>([]);
  readonly applyDataFilterAfterGridPrepared = ofCompany(false);
  readonly enablePayrollFilterButton = ofCompany(true);

  readonly displayPayrollFilterAlertMessage = new DisplayAlertMessageService();
  filtersModalRef?: DialogHandle;

  /**
   * Clears the choice and the grid filter together; with the choice alone cleared, the grid would
   * still be limited to the old ids. The options, their count and previousSelectedObj stay as they
   * are.
   */
  initFilterVariables(): void {
    const { selectedFilterOptionItems, ...grouped } = noChoice();
    this.selectedFilterOptionItems.set(selectedFilterOptionItems);
    this.selectedFilterOptionsGrouped.set(grouped.selectedFilterOptionsGrouped);
    this.selectedFilterOptionsGroupedObjects.set(grouped.selectedFilterOptionsGroupedObjects);
    this.gridFilterExpression.set([]);
  }

  getFilterOptionsKeys(record: object): string[] {
    return Object.keys(record);
  }

  /** Classes of a column of the dialog, counted from 0: the filters with options share its width. */
  getDynamicColumnSize(index: number): string {
    const count = this.availableFilterCount();
    const isLast = index === count - 1;
    // Stops here without filters, since 12 / 0 would give the class "col-Infinity".
    if (count < 1) return '';
    // Twelve units do not divide by five: four columns take 2 each and the last fills the
    // remaining 4. Three filters get "col-4" each, with a border line on all but the last.
    if (count === 5) return isLast ? 'col' : 'col-2';
    return `col-${12 / count}${isLast ? '' : ' right-border-line'}`;
  }

  setPayrollFilterDisplayAlertMessage(show: boolean, type: MessageType, text?: string): void {
    this.displayPayrollFilterAlertMessage.setGlobalMessage(show, type, text);
  }

  resetPayrollFilterAlertDisplayMessage(): void {
    this.displayPayrollFilterAlertMessage.resetGlobalMessage();
  }
}

function noChoice(): FilterChoice {
  return {
    selectedFilterOptionItems: [],
    selectedFilterOptionsGrouped: each(() => []),
    selectedFilterOptionsGroupedObjects: each(() => []),
  };
}

function each<T>(value: () => T): Record<FilterName, T> {
  // Calls the function once per name, so each filter gets an array of its own; with one shared
  // array, a change to departments would show up in shifts. The cast is needed because fromEntries
  // loses the key names.
  return Object.fromEntries(filterNames.map((name) => [name, value()])) as Record<FilterName, T>;
}
