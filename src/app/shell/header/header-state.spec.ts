import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import type { MenuAccessProfile, UserType } from '../../core/session/sign-in-profile';
import { HeaderState } from './header-state';
import { employeeMenu } from './menu';

const texts = (...names: string[]) => ({
  Navbar: {
    Menu: {
      menu_options: Object.fromEntries(employeeMenu.map(({ link }, index) => [link, names[index]])),
    },
  },
});

function setUp(userType: UserType, profile: MenuAccessProfile | null) {
  TestBed.configureTestingModule({
    providers: [HeaderState, provideHttpClient(), provideRouter([]), provideTranslateService()],
  });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', texts('Home', 'Me', 'Pay', 'HR', 'Files', 'Health', 'Offers'));
  translate.setTranslation('es', texts('Inicio', 'Yo', 'Paga', 'RH', 'Actas', 'Salud', 'Ofertas'));
  translate.use('en');
  const authService = TestBed.inject(AuthService);
  authService.setUserType(userType);
  authService.setMenuData(profile);
  return authService;
}

const menu = () => TestBed.inject(HeaderState).menuOptions();
const modules = (...codes: string[]) => ({
  menuModuleLayout: codes.map((moduleCode) => ({ moduleCode, moduleMenuAccessCodes: [] })),
});

it.each<[string, UserType, MenuAccessProfile | null, string[]]>([
  [
    'client users what is granted, in the order of the table',
    'C',
    modules('SUPPORTHDR', 'PAYROLLHDR'),
    ['/client/payroll', '/client/support'],
  ],
  [
    'employees their sections',
    'E',
    { menuAccessSections: ['Perks & Discounts', 'Human Resources'] },
    ['/employee/human-resources', '/employee/perks-discounts'],
  ],
  ['employees without sections nothing', 'E', {}, []],
  ['staff nothing', 'I', null, []],
])('offers %s', (_, userType, profile, routes) => {
  setUp(userType, profile);
  expect(menu().map(({ route }) => route)).toEqual(routes);
});

it('holds a client in onboarding there', () => {
  setUp('C', modules('PAYROLLHDR')).setIsGswClient('ONBOARDING');
  expect(menu().map(({ route }) => route)).toEqual([
    '/onboarding/dashboard',
    '/onboarding/support',
  ]);
});

it("relabels the employee's menu with the language", () => {
  setUp('E', { menuAccessSections: ['Profile'] });
  expect(menu()[0].text).toBe('Me');
  TestBed.inject(TranslateService).use('es');
  expect(menu()[0].text).toBe('Yo');
});

it('knows the companies of the user, and follows a join', () => {
  const authService = setUp('E', null);
  authService.setClientId('1001');
  authService.setClientDbaName('Bakery');
  const state = TestBed.inject(HeaderState);
  expect(state.session().companies).toEqual([
    { text: 'Bakery', client_id: '1001', client_userId: '' },
  ]);
  authService.setLoggedInUser('jane');
  authService.setAvailableClients(JSON.stringify([{ clientId: '7', clientDbaName: 'Inn' }]));
  expect(state.session().companies).toEqual([
    { text: 'Inn', client_id: '7', client_userId: 'jane' },
  ]);
});

it.each([
  ['Doe, Jane', 'JD', false],
  ['admin1 ^ Doe, Jane', 'JD', true],
  ['admin1', '', false],
])('shortens %s to "%s"', (name, initials, isActing) => {
  setUp('C', null).setLoggedInName(name);
  expect(TestBed.inject(HeaderState).session()).toMatchObject({ initials, isActing });
});
