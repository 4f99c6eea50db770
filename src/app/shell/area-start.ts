import { Component, inject } from '@angular/core';
import { AuthService } from '../core/session/auth-service';

/** Greets the user where a portal's first page doesn't exist yet. */
@Component({
  selector: 'app-area-start',
  template: `<h1>Welcome, {{ name }}</h1>`,
})
export class AreaStart {
  protected readonly name = inject(AuthService).getLoggedInName()?.split(', ').reverse().join(' ');
}
