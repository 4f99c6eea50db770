import { Service, signal } from '@angular/core';

@Service()
export class MessageService {
  /** Whether the dashboard shows amounts; all its widgets follow. */
  readonly showData = signal(false);
}
