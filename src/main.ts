import { bootstrapApplication } from '@angular/platform-browser';
import { App } from './app/app';
import { appConfig } from './app/app.config';

// Without its settings the portal can't read the session, and would end it.
if (globalThis.portalSettings) {
  bootstrapApplication(App, appConfig).catch((error) => console.error(error));
}
