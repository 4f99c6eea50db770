import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { dayText } from '../dates.ts';
import type { Provoked } from '../operation.ts';
import { sampleWorld, type SampleOptions } from '../sample/sample-world.ts';
import type { World } from '../world.ts';
import type { Sparseness } from './sparse.ts';

/** The running sample world, and what tests and developers do to it from outside. */
export class Stage {
  world: World;
  /** On a sparse day, replies lack what they may lack. */
  lacks?: Sparseness;
  /** Each reading brings an information beside its data. */
  informs = false;
  private readonly options: SampleOptions;
  private model?: World;
  private provoked = new Map<EndpointKey, Provoked[]>();

  constructor(options: SampleOptions) {
    this.options = options;
    this.world = sampleWorld(options);
  }

  reset(): void {
    const today = this.options.today ?? new Date();
    if (!this.model || dayText(this.model.today) !== dayText(today)) {
      this.model = sampleWorld({ ...this.options, today });
    }
    this.world = sampleWorld({ ...this.options, today }, this.model);
    this.provoked.clear();
    this.lacks = undefined;
    this.informs = false;
  }

  /** Several for one operation happen one after another. */
  provoke(key: EndpointKey, provoked: Provoked): void {
    this.provoked.set(key, [...(this.provoked.get(key) ?? []), provoked]);
  }

  takeProvoked(key: EndpointKey): Provoked | undefined {
    return this.provoked.get(key)?.shift();
  }
}
