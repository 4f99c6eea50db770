/*
 * Checks the text helpers in two ways: the link directive and the markup pipe through a small host
 * component, since their effect shows only in the rendered page, and the truncating pipe by
 * calling it directly.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MiddleTruncate } from './middle-truncate';
import { SafeHtml } from './safe-html';
import { WebLink } from './web-link';

@Component({
  imports: [SafeHtml, WebLink],
  template: `
    <a [appWebLink]="'https://example.com/a'">safe</a>
    <a [appWebLink]="'javascript:alert(1)'">unsafe</a>
    <p [innerHTML]="html | safeHtml"></p>
  `,
})
class Screen {
  /**
   * In the string itself a backslash stands before each quote of the class, the form that the pipe
   * turns back into plain quotes.
   */
  readonly html = '<b class=\\"x\\">text</b><img src="" onerror="alert(1)">';
}

async function open() {
  // Angular's sanitiser warns on the console in development mode when it removes something, as it
  // does here with the handler.
  vi.spyOn(console, 'warn').mockReturnValue();
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  return page;
}

it('links to web addresses only', async () => {
  const page = await open();
  const links = [...page.querySelectorAll('a')].map((link) => link.getAttribute('href'));
  expect(links).toEqual(['https://example.com/a', null]);
});

it('shows markup with escaped quotes, and runs nothing in it', async () => {
  const page = await open();
  expect(page.querySelector('p')?.innerHTML).toBe('<b class="x">text</b><img src="">');
});

it('leaves out the middle of a long text', () => {
  // Of 50 characters the dots take 3. The other 47 are split into 24 from the front and 23 from
  // the end.
  const short = new MiddleTruncate().transform('a'.repeat(30) + 'b'.repeat(30), 50);
  expect(short).toBe(`${'a'.repeat(24)}...${'b'.repeat(23)}`);
  expect(new MiddleTruncate().transform('short', 50)).toBe('short');
});
