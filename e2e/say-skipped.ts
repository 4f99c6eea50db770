import type { Reporter, TestCase } from '@playwright/test/reporter';

/** Says why a journey was skipped: Playwright's own list only counts them. */
export default class SaySkipped implements Reporter {
  private readonly skipped: string[] = [];

  onTestEnd({ title, annotations }: TestCase): void {
    const reason = annotations.find(({ type }) => type === 'skip')?.description;
    if (reason) this.skipped.push(`Skipped: ${title}. ${reason}`);
  }

  onEnd(): void {
    this.skipped.forEach((line) => console.log(line));
  }
}
