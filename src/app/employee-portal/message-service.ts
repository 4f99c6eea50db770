import { inject, Service, signal } from '@angular/core';
import { ApplicationLists } from '../core/lists/application-lists';

@Service()
export class MessageService {
  private readonly lists = inject(ApplicationLists);

  /** Whether the dashboard shows amounts; all its widgets follow. */
  readonly showData = signal(false);

  getMessages() {
    return this.lists.read('messages');
  }
}
