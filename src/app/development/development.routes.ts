import { Routes } from '@angular/router';

/** Pages for development only; `development.routes.dev.ts` takes this file's place outside production. */
export const developmentRoutes: Routes = [];
