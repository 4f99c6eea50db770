/** The one in the middle, which a busy moment of the machine doesn't move. */
export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}

export function medianTime(times: number[]): string {
  return `${median(times).toFixed(0)} ms`;
}
