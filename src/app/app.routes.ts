import { Routes } from '@angular/router';
import { routeAccessGuard } from './core/access/route-access-guard';
import { developmentRoutes } from './development/development.routes';
import { AreaStart } from './shell/area-start';
import { signInRoutes } from './sign-in/sign-in.routes';

export const routes: Routes = [
  ...signInRoutes,
  {
    path: '',
    canActivateChild: [routeAccessGuard],
    children: [
      { path: 'client/dashboard', component: AreaStart, data: { area: 'Client portal' } },
      { path: 'employee/dashboard', component: AreaStart, data: { area: 'Employee portal' } },
      { path: 'onboarding', component: AreaStart, data: { area: 'Onboarding' } },
      { path: 'Iemployee', component: AreaStart, data: { area: 'Internal staff' } },
    ],
  },
  ...developmentRoutes,
];
