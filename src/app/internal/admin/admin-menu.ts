import { inject } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';

/** What staff maintain that belongs to no single client, each with the admin code that it needs. */
export const adminMenuOptions = [
  {
    menuCode: 'INTERNALADMIN-CLEARMFADEVICE',
    name: 'SV MFA Maintenance',
    route: 'admin-telvaro-svmfa',
    loadComponent: () => import('./mfa/admin-telvaro-svmfa').then((file) => file.AdminTelvaroSvmfa),
  },
  {
    menuCode: 'INTERNALADMIN-EDITADVERTISEMENTS',
    name: 'Product Advertisements Maintenance',
    route: 'admin-prod-advt-mgmt',
    loadComponent: () =>
      import('./advertisements/admin-prod-advt-mgmt').then((file) => file.AdminProdAdvtMgmt),
  },
];

/** Those that the signed-in staff member may open. */
export function filterAdminMenuOptionsByUserSecuirty() {
  const codes = inject(AuthService).getInternalAdminUserMenuCodesObj();
  return adminMenuOptions.filter(
    ({ menuCode }) => Array.isArray(codes) && codes.includes(menuCode),
  );
}
