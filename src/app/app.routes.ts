import { Routes } from '@angular/router';
import { developmentRoutes } from './development/development.routes';
import { signInRoutes } from './sign-in/sign-in.routes';

export const routes: Routes = [...signInRoutes, ...developmentRoutes];
