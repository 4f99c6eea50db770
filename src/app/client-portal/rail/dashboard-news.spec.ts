/*
 * Opens the news dialog while the request is still pending, then answers it and expects the text
 * in the dialog and in the widget. It runs once with an item and once with an empty table.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { endpointUrl } from '../../core/settings';
import { DashboardNews } from './dashboard-news';

it.each([
  ['the news', [{ Title: 'Holiday', Content: 'Closed on Friday' }], 'Closed on Friday'],
  ['that there are none', [], 'No news to display.'],
])('tells %s in a dialog that was opened while they loaded', async (_, Table, text) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
  // The page was loaded again before they came: they are asked for.
  const fixture = TestBed.createComponent(DashboardNews);
  fixture.detectChanges();
  const widget = fixture.nativeElement as HTMLElement;
  widget.querySelector('button')!.click();
  // The dialog is looked up in the document because it isn't inside the widget's element. Before
  // it exists this gives undefined, and waitFor tries again.
  const dialog = () => document.querySelector('ngb-modal-window')?.textContent;
  await vi.waitFor(() => expect(dialog()).toContain('Mirandel News'));
  expect(dialog()).not.toContain(text);

  // Also proves that widget and dialog share a single request: expectOne throws if there are two.
  TestBed.inject(HttpTestingController)
    .expectOne(endpointUrl('getNewsForms'))
    .flush(`<string>${JSON.stringify({ Table })}</string>`);
  await vi.waitFor(() => expect(dialog()).toContain(text));
  expect(widget.textContent).toContain(text);
});
