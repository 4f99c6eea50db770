/*
 * Clicks one entry of the welcome card per row and checks which of its ways the link takes: a
 * window opened with the session's data, the dialog with the users, an outside address, a route,
 * or plain text. Stubs for window.open and Dialog.open write what happened into `done`, and the
 * router's url overrules it as soon as a navigation has taken place.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NEVER } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { DruvUsers } from './druv-users';
import { WelcomeCard } from './welcome-card';

const signOn = 'servlet/com.telvaro.sso.controllers.DruvManagementServlet';
const elsewhere = 'https://guide.example/benefits';
/**
 * Has http only in its query, yet counts as outside because the card looks for http anywhere in
 * the link.
 */
const carriesAddress = '/client/reports?from=http://guide.example';

it.each([
  ['/client/benefits/druvsso', `opens ${signOn}?sessionToken=a%2Bb%2Fc&O_CUST_ID=me%20x`],
  ['/client/benefits/druv-users-report', 'shows the users'],
  [elsewhere, `opens ${elsewhere}`],
  [carriesAddress, `opens ${carriesAddress}`],
  ['/client/benefits/druv-view-cost-sheets', 'goes to /client/benefits/druv-view-cost-sheets'],
  ['/client/dashboard?tab=2', 'goes to /client/dashboard?tab=2'],
  ['javascript:alert', 'goes to /javascript:alert'],
  ['', 'is a text'],
])('%s %s', async (link, expected) => {
  // The wildcard route without a component accepts whatever path an entry leads to, so router.url
  // can tell where the click went.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([{ path: '**', children: [] }]),
      {
        provide: AuthService,
        useValue: {
          askToReload: () => false,
          // The signs + and / and the blank below must arrive escaped, as a%2Bb%2Fc and me%20x.
          getToken: () => 'a+b/c',
          getUserUniqueToken: () => 'me x',
          cachesDropped: NEVER,
        },
      },
    ],
  });
  let done = 'is a text';
  // Catches the address given to the opened window and cuts off the site's own part, so that the
  // rows can name the rest.
  const location = {
    set href(address: string) {
      done = `opens ${address.replace(settings.cswSiteUrl, '')}`;
    },
  };
  vi.spyOn(window, 'open').mockReturnValue({ location } as Window);
  vi.spyOn(TestBed.inject(Dialog), 'open').mockImplementation((content: unknown) => {
    done = content === DruvUsers ? 'shows the users' : 'shows something else';
    return { result: Promise.resolve(undefined) } as never;
  });
  const fixture = TestBed.createComponent(WelcomeCard);
  fixture.componentRef.setInput('entries', [{ label: '<br/>Choose <b>now</b>', link }]);
  fixture.componentRef.setInput('casePresets', {});
  await fixture.whenStable();

  const entry = (fixture.nativeElement as HTMLElement).querySelector('li > *')!;
  expect(entry.innerHTML).toBe('Choose <b>now</b>');
  // Such a link is only read, as a click would leave the page instead of going through the router.
  if (entry.getAttribute('target') === '_blank') done = `opens ${entry.getAttribute('href')}`;
  else (entry as HTMLElement).click();
  const router = TestBed.inject(Router);
  // Navigation and the lazy import of the dialog end after the click, hence the waiting.
  await vi.waitFor(() =>
    expect(router.url === '/' ? done : `goes to ${router.url}`).toBe(expected),
  );
});
