/*
 * Checks which maintenance pages the admin codes open. Each row sets some codes, asks for one
 * address, and names the tabs and the address that should come of it.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { AuthService } from '../../core/session/auth-service';
import adminRoutes from './admin.routes';

const devices = 'INTERNALADMIN-CLEARMFADEVICE';
const advertisements = 'INTERNALADMIN-EDITADVERTISEMENTS';

// The last row gives the codes in the reverse order, yet expects the tabs in the order of
// adminMenuOptions.
it.each([
  [[devices], 'admin-prod-advt-mgmt', ['SV MFA Maintenance'], 'admin-telvaro-svmfa'],
  [
    [advertisements],
    'admin-telvaro-svmfa',
    ['Product Advertisements Maintenance'],
    'admin-prod-advt-mgmt',
  ],
  [
    [advertisements, devices],
    'admin-prod-advt-mgmt',
    ['SV MFA Maintenance', 'Product Advertisements Maintenance'],
    'admin-telvaro-svmfa',
  ],
])('with %j, %s offers %j and opens %s', async (codes, asked, tabs, opened) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([{ path: 'sv-admin-portal', children: adminRoutes }]),
    ],
  });
  // Has to come before the harness navigates, as the guards read the codes while a route is being
  // activated.
  TestBed.inject(AuthService).setInternalAdminUserMenuCodesObj(codes);
  const harness = await RouterTestingHarness.create(`/sv-admin-portal/${asked}`);
  await harness.fixture.whenStable();
  expect(TestBed.inject(Router).url).toBe(`/sv-admin-portal/${opened}`);
  const links = harness.routeNativeElement!.querySelectorAll('app-tab-bar a');
  // Phones have a menu of the same links.
  expect([...new Set([...links].map((link) => link.textContent.trim()))]).toEqual(tabs);
});
