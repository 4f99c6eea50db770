/*
 * Assembles the providers the whole application is started with, so everything here exists once
 * and is shared by all pages. The router part takes its pages from `routes` and adds scrolling,
 * input binding and error handling; the HTTP part sends requests through `sessionInterceptor`. The
 * other entries start behaviour that belongs to no single page.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  ApplicationConfig,
  ErrorHandler,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  UrlSerializer,
  withComponentInputBinding,
  withNavigationErrorHandler,
  withInMemoryScrolling,
  withRouterConfig,
} from '@angular/router';
import { routes } from './app.routes';
import { BrokenAddresses } from './core/access/broken-addresses';
import { sessionInterceptor } from './core/back-office/interceptor';
import { provideTranslations } from './core/i18n/provide-translations';
import { provideFieldInUse } from './core/ui/field/field-in-use';
import { provideSafeUndo } from './core/ui/field/safe-undo';
import { provideMenuFocus } from './core/ui/menu-focus';
import { provideKeptPlace } from './core/page/keep-place';
import { provideKeptTexts } from './core/page/keep-texts';
import { loadNewVersion, MissingFileNotice } from './core/page/load-new-version';
import { RecordPages } from './core/page/record-pages';
import { tellWhatIsMissing } from './core/settings';

/**
 * `ErrorHandler`, `RouteReuseStrategy` and `UrlSerializer` each have one value, so these entries
 * replace Angular's defaults. The global listeners hand uncaught errors and rejected promises to
 * that same `ErrorHandler`. With component input binding, route parameters and `data` reach the
 * inputs of the same name, so renaming such an input breaks its route without a compiler error.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideAppInitializer(tellWhatIsMissing),
    { provide: ErrorHandler, useClass: MissingFileNotice },
    provideRouter(
      routes,
      withComponentInputBinding(),
      withNavigationErrorHandler(loadNewVersion),
      // A page opens at its top, and "back" finds the former one where it was left.
      withInMemoryScrolling({ scrollPositionRestoration: 'enabled' }),
      // Who presses "back" and then stays on the page keeps the way back.
      withRouterConfig({ canceledNavigationResolution: 'computed' }),
    ),
    provideKeptPlace(),
    provideKeptTexts(),
    { provide: RouteReuseStrategy, useClass: RecordPages },
    { provide: UrlSerializer, useClass: BrokenAddresses },
    provideHttpClient(withInterceptors([sessionInterceptor])),
    provideTranslations(),
    provideMenuFocus(),
    provideFieldInUse(),
    provideSafeUndo(),
  ],
};
