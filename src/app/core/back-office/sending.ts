import { Service } from '@angular/core';

/** How many changes are on their way to the back office. */
@Service()
export class Sending {
  changes = 0;
}
