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
  paragraph.append(document.createElement('div'));
  const section = document.createElement('section');
  section.append(paragraph, 'Total');

  printPage(TestBed.inject(OwnWindows), section);
  expect(printed.body.childNodes).toHaveLength(2);
  expect(printed.querySelector('p > div')).not.toBeNull();
  expect(section.childNodes).toHaveLength(2);
  expect(print).toHaveBeenCalledOnce();
});

it('closes the page in a browser that ignores it during the print', () => {
  const page = {
    document: document.implementation.createHTMLDocument(),
    isPrinting: false,
    closed: false,
    onafterprint: () => undefined,
    print() {
      this.isPrinting = true;
      this.onafterprint();
      this.isPrinting = false;
    },
    close() {
      this.closed = !this.isPrinting;
    },
  };
  vi.spyOn(window, 'open').mockReturnValue(page as unknown as Window);
  printPage(TestBed.inject(OwnWindows), document.createElement('section'));
  expect(page.closed).toBe(true);
});
