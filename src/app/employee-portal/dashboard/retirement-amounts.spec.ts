import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { of } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { RetirementAmounts } from './retirement-amounts';

const none = { electivePercent: '', electiveAmount: '', rothPercent: '', rothAmount: '' };

it.each([
  [
    [{ ...none, electivePercent: '6', rothAmount: '25' }],
    'Pre-Tax Percent 6.00% Roth Amount $25.00',
  ],
  [[none], ''],
  [undefined, ''],
])('tells what is saved of each pay, once the employee asks: %o', async (elections, shown) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideEnglishTexts(),
      {
        provide: BackOffice,
        useValue: {
          envelope: () => of({ JSONOUT: { responseBody: { employee401kDetail: elections } } }),
        },
      },
    ],
  });
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessESWSecondary').mockImplementation(
    (code) => code === 'FLEX401KSUB',
  );
  const fixture = TestBed.createComponent(RetirementAmounts);
  const text = () =>
    [...fixture.nativeElement.querySelectorAll('dt, dd')]
      .map((part: HTMLElement) => part.textContent.trim())
      .join(' ');
  await fixture.whenStable();
  expect(text()).not.toMatch(/\d/);
  fixture.nativeElement.querySelector('button')?.click();
  await fixture.whenStable();
  expect(text()).toBe(shown);
});
