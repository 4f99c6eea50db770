import './old-phones';
import { bootstrapApplication } from '@angular/platform-browser';
import { App } from './app/app';
import { appConfig } from './app/app.config';
import './app/core/i18n/translated-page';

const start = () => bootstrapApplication(App, appConfig).catch((error) => console.error(error));

/** Browsers that are told to keep no cookies refuse the storage as well, where the session stands. */
function keepsData(): boolean {
  try {
    return !!localStorage;
  } catch {
    return false;
  }
}

if (!keepsData()) {
  for (const text of document.querySelectorAll<HTMLElement>('#not-yet > div')) {
    text.hidden = !text.hidden;
  }
}
// Without its settings the portal can't read the session, and would end it; without `$localize` no calendar opens.
else if (globalThis.portalSettings && '$localize' in globalThis) {
  // Browsers load a likely page before anybody has opened it: as a sign-in page, it would end the session.
  const { prerendering } = document as { prerendering?: boolean };
  if (prerendering) document.addEventListener('prerenderingchange', startAnew);
  else start();
}

function startAnew() {
  // Nobody has waited yet: put in again, what would say so counts from now on.
  document.body.append(document.getElementById('not-yet')!);
  start();
}

// Without its style sheet the portal starts, yet hardly anybody could use it: it is asked for once more.
addEventListener('load', () => {
  const isStyled = getComputedStyle(document.documentElement).getPropertyValue('--bs-body-color');
  const link = document.querySelector('link[rel="stylesheet"]');
  if (!isStyled) link?.replaceWith(link.cloneNode());
});
