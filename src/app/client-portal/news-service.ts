import { inject, Injectable } from '@angular/core';
import { ApplicationLists } from '../core/lists/application-lists';

@Injectable({ providedIn: 'root' })
export class NewsService {
  private readonly lists = inject(ApplicationLists);

  getNewsModalData() {
    return this.lists.read('newsModal');
  }

  getEmployeeNewsModalData() {
    return this.lists.read('newsEmployeeModal');
  }
}
