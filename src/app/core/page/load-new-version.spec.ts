import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../i18n/test-texts';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { LOAD_PAGE } from '../session/load-page';
import { MissingFileNotice } from './load-new-version';

it.each([
  ['online', true, [['/']]],
  ['offline', false, []],
])(
  'offers to reload the page when a dialog could not be loaded, while %s',
  async (_, onLine, loaded) => {
    const loadPage = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideEnglishTexts(),
        MissingFileNotice,
        { provide: LOAD_PAGE, useValue: loadPage },
      ],
    });
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(onLine);
    vi.spyOn(console, 'error').mockReturnValue();
    const confirm = vi.fn(async ({ buttons }: { buttons: string[] }) => buttons[0]);
    TestBed.inject(DisplayAlertMessageService).dialog = { confirm, notice: vi.fn() } as never;
    const error = new TypeError('error loading dynamically imported module: /chunk.js');
    await TestBed.inject(MissingFileNotice).handleError(error);
    expect(confirm).toHaveBeenCalledOnce();
    expect(loadPage.mock.calls).toEqual(loaded);
  },
);
