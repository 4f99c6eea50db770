import { Routes } from '@angular/router';
import { developmentRoutes } from './development/development.routes';

export const routes: Routes = [...developmentRoutes];
