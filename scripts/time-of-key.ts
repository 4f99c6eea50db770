import type { Page } from '@playwright/test';

/** From the moment when the key went down to the end of the frame that shows what it did. */
export async function timeOfKey(page: Page, key: string): Promise<number> {
  const painted = page.evaluate(
    () =>
      new Promise<number>((done) =>
        addEventListener(
          'keydown',
          ({ timeStamp }) =>
            requestAnimationFrame(() => {
              const { port1, port2 } = new MessageChannel();
              port1.onmessage = () => done(performance.now() - timeStamp);
              port2.postMessage(undefined);
            }),
          { capture: true, once: true },
        ),
      ),
  );
  await page.evaluate(() => new Promise((done) => setTimeout(done, 50)));
  await page.keyboard.press(key);
  return painted;
}
