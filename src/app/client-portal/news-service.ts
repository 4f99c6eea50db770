import { inject, Service } from '@angular/core';
import { ApplicationLists } from '../core/lists/application-lists';

@Service()
export class NewsService {
  private readonly lists = inject(ApplicationLists);

  getNewsModalData() {
    return this.lists.read('newsModal');
  }

  getEmployeeNewsModalData() {
    return this.lists.read('newsEmployeeModal');
  }
}
