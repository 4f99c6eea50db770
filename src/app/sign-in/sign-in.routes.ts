import { Routes } from '@angular/router';
import { Login } from './login/login';

export const signInRoutes: Routes = [
  { path: '', pathMatch: 'full', component: Login },
  { path: 'login', component: Login },
];
