import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideKeptTexts } from './keep-texts';

it('writes back what Safari empties when "back" leads to the page again, but no password', async () => {
  TestBed.configureTestingModule({ providers: [provideKeptTexts()] }).inject(DOCUMENT);
  const page = document.body.appendChild(document.createElement('form'));
  page.innerHTML = '<input autocomplete="off" /><input type="password" />';
  const [city, password] = page.querySelectorAll('input');
  const typed = vi.fn();
  page.addEventListener('input', ({ target }) => typed(target), true);
  city.value = 'Tucson';
  password.value = 'secret';
  window.dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  city.value = password.value = '';
  await new Promise((done) => setTimeout(done));
  expect([city.value, password.value]).toEqual(['Tucson', '']);
  // The page learns that the password has gone.
  expect(typed.mock.calls).toEqual([[password]]);
  page.remove();
});
