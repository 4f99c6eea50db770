/*
 * Sends a test router through the real setup routes and checks where an address ends up and what
 * is then on the page. The tests differ in the menu codes of the user.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { AuthService } from '../core/session/auth-service';
import pages from './setup.routes';

/**
 * Builds a user who has just these codes in the setup module. The menu is replaced before the
 * first navigation, because guards, redirects and the page itself all ask for it.
 */
async function openedWith(...moduleMenuAccessCodes: string[]) {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'client/setup', children: pages }])],
  });
  vi.spyOn(TestBed.inject(AuthService), 'getMenuData').mockReturnValue({
    menuModuleLayout: [{ moduleCode: 'SETUPHDR', moduleMenuAccessCodes }],
  });
  const harness = await RouterTestingHarness.create();
  return {
    // Gives the address after all redirects, which can differ from the one that was asked for.
    landingOf: async (url: string) => {
      await harness.navigateByUrl(url);
      return TestBed.inject(Router).url;
    },
    // Reads the page as it stands at the time of the call, so it belongs after a `landingOf`.
    texts: (selector: string) =>
      [...harness.routeNativeElement!.querySelectorAll(selector)].map((it) =>
        it.textContent.trim(),
      ),
  };
}

it('leads to the first tab of the user, also from the address of a tab that is not theirs', async () => {
  const { landingOf, texts } = await openedWith('PROPERTYSUB', 'EVENTSUB');
  // Events comes first although its code was passed second: the order is that of the table in
  // `tabs.ts`, not that of the user's rights.
  expect(await landingOf('/client/setup')).toBe('/client/setup/events');
  expect(await landingOf('/client/setup/property-codes')).toBe('/client/setup/property-codes');
  // Takes two steps: the guard sends the user to the area's root, and the root redirects to the
  // first tab.
  expect(await landingOf('/client/setup/divisions')).toBe('/client/setup/events');
  expect(texts('app-tab-bar .nav a')).toEqual(['Events', 'Property']);
  expect(texts('h1')).toEqual(['Company Details']);
});

it('shows its buttons also to a user without a tab', async () => {
  const { landingOf, texts } = await openedWith('DOTNETGETCLIENTCONTACTS');
  // Without tabs the root has nothing to redirect to and stays as an empty page, which is also
  // where the guard's redirect ends.
  for (const url of ['/client/setup', '/client/setup/divisions']) {
    expect(await landingOf(url)).toBe('/client/setup');
    expect(texts('button')).toEqual(['Client Contacts']);
  }
});
