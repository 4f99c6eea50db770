import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from './date-field';

@Component({
  selector: 'app-host',
  imports: [DateField, ReactiveFormsModule],
  template: `<app-date-field label="Start" [formControl]="start" [min]="min()" />`,
})
class Host {
  readonly start = new FormControl<NgbDateStruct | null>({ year: 2026, month: 3, day: 7 });
  readonly min = signal<NgbDateStruct | undefined>(undefined);
}

describe('DateField', () => {
  let fixture: ComponentFixture<Host>;
  let host: Host;
  let field: HTMLInputElement;

  beforeEach(() => {
    fixture = TestBed.createComponent(Host);
    fixture.detectChanges();
    host = fixture.componentInstance;
    field = fixture.nativeElement.querySelector('input');
  });

  const type = (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('change'));
    field.dispatchEvent(new Event('blur'));
    fixture.detectChanges();
  };

  it('shows its value', () => expect(field.value).toBe('03/07/2026'));

  it.each([
    ['12312025', { year: 2025, month: 12, day: 31 }, true],
    ['2/29/2024', { year: 2024, month: 2, day: 29 }, true],
    ['02/30/2026', null, false],
    ['soon', null, false],
    ['', null, true],
  ])('reads %j', (typed, value, valid) => {
    type(typed);
    expect(host.start.value).toEqual(value);
    expect(host.start.valid).toBe(valid);
    expect(field.getAttribute('aria-invalid')).toBe(String(!valid));
  });

  it('refuses a day before its first one, also when that changes', () => {
    host.min.set({ year: 2026, month: 3, day: 8 });
    fixture.detectChanges();
    expect(host.start.valid).toBe(false);
    type('03/08/2026');
    expect(host.start.valid).toBe(true);
  });

  it('forgets a wrong text when a new value is set', () => {
    type('soon');
    host.start.reset({ year: 2026, month: 1, day: 2 });
    expect(field.value).toBe('01/02/2026');
    expect(host.start.valid).toBe(true);
  });
});
