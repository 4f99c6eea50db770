import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { App } from './app';
import { SessionTimeoutService } from './core/session/session-timeout-service';
import { Dialog, DialogHandle } from './core/ui/dialog/dialog';

it('warns an idle user, but not one who came back while the dialog was loading', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideTranslateService(),
    ],
  });
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(new DialogHandle());
  const app = TestBed.createComponent(App).componentInstance;
  const opening = app.openSessionTimeoutModal();
  TestBed.inject(SessionTimeoutService).stopTimer();
  await opening;
  expect(open).not.toHaveBeenCalled();

  await app.openSessionTimeoutModal();
  expect(open).toHaveBeenCalledOnce();
});
