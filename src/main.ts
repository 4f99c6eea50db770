import './old-phones';
import { bootstrapApplication } from '@angular/platform-browser';
import { App } from './app/app';
import { appConfig } from './app/app.config';
import './app/core/i18n/translated-page';

// Without its settings the portal can't read the session, and would end it; without `$localize` no calendar opens.
if (globalThis.portalSettings && '$localize' in globalThis) {
  bootstrapApplication(App, appConfig).catch((error) => console.error(error));
}

// Without its style sheet the portal starts, yet hardly anybody could use it: it is asked for once more.
addEventListener('load', () => {
  const isStyled = getComputedStyle(document.documentElement).getPropertyValue('--bs-body-color');
  const link = document.querySelector('link[rel="stylesheet"]');
  if (!isStyled) link?.replaceWith(link.cloneNode());
});
