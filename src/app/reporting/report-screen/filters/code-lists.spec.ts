/*
 * Runs three list reads beside a filter bar, two of which fail at first, and presses the one retry
 * button. The names noted in `asked` show which lists were read and in what order. This covers the
 * path from codeLists through FilterLists to the bar and back.
 */
import { Component, type Signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import type { Envelope } from '../../../core/back-office/back-office';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { FilterBar } from '../filter-bar';
import { codeLists } from './code-lists';

it('reads again all lists that failed, and only these', async () => {
  // Failed reads are logged with console.error, which would clutter the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const asked: string[] = [];
  const list = (name: string, fails: boolean): Signal<unknown> =>
    codeLists(() =>
      defer(() => {
        // Inside defer, so each subscription is noted, including the one that a retry makes.
        asked.push(name);
        // The name is already noted, so a count of 1 means the first read: "years" throws then,
        // and answers at the second.
        if (fails && asked.filter((other) => other === name).length === 1) {
          return throwError(() => new Error('No connection'));
        }
        // The null has to be gone from what the signals give, because toEqual overlooks undefined
        // but not null.
        const responseBody = { name, availableClientYears: null };
        return of({ JSONOUT: { responseBody } } as unknown as Envelope<ClientCodes>);
      }),
    );
  @Component({
    imports: [FilterBar],
    template: '<app-filter-bar />',
  })
  class Screen {
    /**
     * Created in a field, where Angular allows the inject calls behind codeLists.
     */
    readonly lists = [list('years', true), list('states', false), list('jobs', true)];
  }
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const { lists } = fixture.componentInstance;
  expect(lists.map((codes) => codes())).toEqual([undefined, { name: 'states' }, undefined]);

  const element = fixture.nativeElement as HTMLElement;
  const retry = element.querySelector('button')!;
  expect(retry.textContent.trim()).toBe('Try again');
  retry.click();
  await fixture.whenStable();
  // The retry follows the order of the first reads and leaves out "states", which had arrived.
  expect(asked).toEqual(['years', 'states', 'jobs', 'years', 'jobs']);
  expect(lists.map((codes) => codes())).toEqual([
    { name: 'years' },
    { name: 'states' },
    { name: 'jobs' },
  ]);
  expect(element.querySelector('.alert')).toBeNull();
});
