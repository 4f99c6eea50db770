import { inject, Service } from '@angular/core';
import { ApplicationLists } from './application-lists';

/** What people say about themselves is chosen from these lists. */
interface Choice {
  id: number;
  name: string;
}

@Service()
export class GenderService {
  private readonly lists = inject(ApplicationLists);

  getGenderList() {
    return this.lists.read<Choice>('GenderList');
  }
}

@Service()
export class EthnicityService {
  private readonly lists = inject(ApplicationLists);

  getEthnicityList() {
    return this.lists.read<Choice>('EthnicityList');
  }
}

@Service()
export class InterRelationshipService {
  private readonly lists = inject(ApplicationLists);

  getInterRelationshipList() {
    return this.lists.read<Choice>('InterRelationshipList');
  }
}

@Service()
export class MartialStatusService {
  private readonly lists = inject(ApplicationLists);

  getMaritalStatusList() {
    return this.lists.read<Choice>('MaritalStatusList');
  }
}
