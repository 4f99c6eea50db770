import { inject, Injectable } from '@angular/core';
import { ApplicationLists } from './application-lists';
import type { states } from './reference-lists';

@Injectable({ providedIn: 'root' })
export class UsStatesService {
  private readonly lists = inject(ApplicationLists);

  getUSStatesData() {
    return this.lists.read<(typeof states)[number]>('USStates');
  }
}
