import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { AuthService } from '../core/session/auth-service';
import pages from './setup.routes';

it('leads to the first tab of the user, also from the address of a tab that is not theirs', async () => {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'client/setup', children: pages }])],
  });
  const moduleMenuAccessCodes = ['PROPERTYSUB', 'EVENTSUB'];
  vi.spyOn(TestBed.inject(AuthService), 'getMenuData').mockReturnValue({
    menuModuleLayout: [{ moduleCode: 'SETUPHDR', moduleMenuAccessCodes }],
  });
  const harness = await RouterTestingHarness.create();
  const landingOf = async (url: string) => {
    await harness.navigateByUrl(url);
    return TestBed.inject(Router).url;
  };
  expect(await landingOf('/client/setup')).toBe('/client/setup/events');
  expect(await landingOf('/client/setup/property-codes')).toBe('/client/setup/property-codes');
  expect(await landingOf('/client/setup/divisions')).toBe('/client/setup/events');
  const texts = (selector: string) =>
    [...harness.routeNativeElement!.querySelectorAll(selector)].map((it) => it.textContent.trim());
  expect(texts('app-tab-bar .nav a')).toEqual(['Events', 'Property']);
  expect(texts('h1')).toEqual(['Company Details']);
});
