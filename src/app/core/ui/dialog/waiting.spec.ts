import { TestBed } from '@angular/core/testing';
import { provideEnglishTexts } from '../../i18n/test-texts';
import { Waiting } from './waiting';

it('holds nobody who waits no longer for the back office', async () => {
  TestBed.configureTestingModule({ providers: [provideEnglishTexts()] });
  const answer = TestBed.inject(Waiting).during(new Promise(() => undefined), 'The file comes');
  const popUp = await vi.waitFor(() => {
    TestBed.tick();
    const element = document.querySelector('[role=dialog]');
    expect(element?.textContent).toContain('The file comes');
    return element!;
  });
  await vi.waitFor(() => expect(popUp.querySelector('h1') === document.activeElement).toBe(true));
  popUp.querySelector('button')!.click();
  expect(await answer).toBeUndefined();
  expect(document.querySelector('[role=dialog]')).toBeNull();
});
