/*
 * Finds out whose documents to show and gives the tree a store for that employee. A signed-in
 * employee has one fixed id; for other users it follows the address. Each new id makes a new
 * store, and since the template tracks the store, the tree is built anew with it.
 */
import { Component, inject, Injector, runInInjectionContext } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { distinctUntilChanged, map, of } from 'rxjs';
import { AuthService } from '../core/session/auth-service';
import { EmployeeDocuments } from './employee-documents';
import { DocumentTree } from './tree/document-tree';

/** The documents of the employee whose details are open, or of the employee who is signed in. */
@Component({
  selector: 'app-document-storage',
  imports: [DocumentTree],
  template: `
    <!-- Nothing of one employee stays for the next. -->
    @for (store of [store()]; track store) {
      <app-document-tree [store]="store" />
    }
  `,
})
export class DocumentStorage {
  private readonly authService = inject(AuthService);
  private readonly injector = inject(Injector);

  private readonly employeeId =
    this.authService.getUserType() === 'E'
      ? of(this.authService.getEmployeeID())
      : idOfOpenEmployee(inject(ActivatedRoute));
  /**
   * Later ids arrive outside any injection context, so it is set for each new store. `requireSync`
   * holds because both sources emit on subscription.
   */
  protected readonly store = toSignal(
    this.employeeId.pipe(
      map((id) => runInInjectionContext(this.injector, () => new EmployeeDocuments(id))),
    ),
    { requireSync: true },
  );
}

/** The details page, somewhere above, has it in its address. */
function idOfOpenEmployee(route: ActivatedRoute) {
  // Searches from the root down, so the outermost route with the parameter wins. If none has it,
  // this route is used and the id is null.
  const details = route.pathFromRoot.find(({ snapshot }) => snapshot.paramMap.has('employeeId'));
  // A change of some other parameter keeps the id, and so the store and its tree.
  return (details ?? route).paramMap.pipe(
    map((params) => params.get('employeeId')),
    distinctUntilChanged(),
  );
}
