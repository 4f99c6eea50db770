/*
 * Reads the `USStates` list through `ApplicationLists`; the row type is derived from `states` by a
 * type-only import.
 */
import { inject, Service } from '@angular/core';
import { ApplicationLists } from './application-lists';
import type { states } from './reference-lists';

@Service()
export class UsStatesService {
  private readonly lists = inject(ApplicationLists);

  getUSStatesData() {
    return this.lists.read<(typeof states)[number]>('USStates');
  }
}
