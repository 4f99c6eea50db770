/*
 * Runs printPage against a stubbed window.open that returns a detached document, so no real window
 * or print dialog appears. One test looks at the copied nodes, the other at whether the page is
 * closed afterwards.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { OwnWindows } from '../../core/page/own-windows';
import { printPage } from './print-page';

beforeEach(() => TestBed.configureTestingModule({ providers: [provideHttpClient()] }));

it('prints the elements as they were checked, and reads no markup anew', () => {
  const printed = document.implementation.createHTMLDocument();
  const print = vi.fn();
  vi.spyOn(window, 'open').mockReturnValue({ document: printed, print } as unknown as Window);
  // As markup, this would become something else.
  const paragraph = document.createElement('p');
  // An HTML parser ends a p where a div begins, so this nesting survives only when nodes are
  // copied.
  paragraph.append(document.createElement('div'));
  const section = document.createElement('section');
  section.append(paragraph, 'Total');

  printPage(TestBed.inject(OwnWindows), section);
  expect(printed.body.childNodes).toHaveLength(2);
  expect(printed.querySelector('p > div')).not.toBeNull();
  expect(section.childNodes).toHaveLength(2);
  expect(print).toHaveBeenCalledOnce();
});

it.each([
  ['closes the page once it has been printed', 3000, true],
  ['leaves the page of an iPhone, which shows the print dialog later, open', 0, false],
])('%s', (_, duration, isClosed) => {
  // Only Date is faked, and print() itself moves it on. printPage closes the page after more than
  // 500 ms, so 3000 closes it and 0 doesn't.
  vi.useFakeTimers({ toFake: ['Date'] });
  const page = {
    document: document.implementation.createHTMLDocument(),
    print: () => vi.setSystemTime(Date.now() + duration),
    close: vi.fn(),
  };
  vi.spyOn(window, 'open').mockReturnValue(page as unknown as Window);
  printPage(TestBed.inject(OwnWindows), document.createElement('section'));
  vi.useRealTimers();
  expect(page.close).toHaveBeenCalledTimes(isClosed ? 1 : 0);
});
