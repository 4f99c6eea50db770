import { inject, Service } from '@angular/core';
import { ApplicationLists } from './application-lists';

/** What people say about themselves is chosen from these lists. */
interface Choice {
  id: number;
  name: string;
}

@Service()
export class InterRelationshipService {
  private readonly lists = inject(ApplicationLists);

  getInterRelationshipList() {
    return this.lists.read<Choice>('InterRelationshipList');
  }
}
