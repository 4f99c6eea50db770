import { dayText } from '../dates.ts';
import type { World } from '../world.ts';

/** When a year-end record was last changed, as it travels. */
export function stamp(world: World) {
  const now = new Date(world.now());
  return {
    updateDate: dayText(now),
    updateTime: now.toLocaleTimeString('en-US', { timeStyle: 'short' }),
  };
}
