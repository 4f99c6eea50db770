import { inject, Service } from '@angular/core';
import { ApplicationLists } from '../core/lists/application-lists';

@Service()
export class TasksService {
  private readonly lists = inject(ApplicationLists);

  getMyTasksData() {
    return this.lists.read('myTasks');
  }
}
