import { inject, Injectable } from '@angular/core';
import { ApplicationLists } from '../core/lists/application-lists';

@Injectable({ providedIn: 'root' })
export class TasksService {
  private readonly lists = inject(ApplicationLists);

  getMyTasksData() {
    return this.lists.read('myTasks');
  }
}
