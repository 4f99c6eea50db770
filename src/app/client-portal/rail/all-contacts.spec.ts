/*
 * Renders AllContacts with one office and reads the text of its address, to pin down that state
 * and zip are left out when the city is blank.
 */
import { TestBed } from '@angular/core/testing';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { AllContacts } from './all-contacts';

it.each([
  ['Phoenix', 'Phoenix, AZ, 85001'],
  ['', ''],
])('gives the place of an office in "%s" as "%s"', async (city, place) => {
  TestBed.overrideProvider(DialogHandle, { useValue: {} });
  const fixture = TestBed.createComponent(AllContacts);
  const office = { title: 'Main', address1: '1 Alder Street', address2: '', phone: '', fax: '' };
  fixture.componentRef.setInput('contacts', []);
  fixture.componentRef.setInput('offices', [{ ...office, city, state: 'AZ', zip: '85001' }]);
  await fixture.whenStable();
  const lines = (fixture.nativeElement as HTMLElement).querySelector('address')!.textContent;
  // Title and street sit in adjacent elements with no text between them, hence "Main1 Alder
  // Street". An empty place is filtered out, so no second line is expected.
  expect(lines.replace(/\s*\n\s*/g, '\n').trim()).toBe(
    ['Main1 Alder Street', place].filter(Boolean).join('\n'),
  );
});
