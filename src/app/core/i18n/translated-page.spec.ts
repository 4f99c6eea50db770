import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import './translated-page';

@Component({
  selector: 'app-hours',
  template: `<b>{{ hours() }} hours</b> of
    @if (isLate()) {
      late
    }
    work`,
})
class Hours {
  readonly hours = signal(8);
  readonly isLate = signal(true);
}

describe('a page that the browser translates', () => {
  const page = document.documentElement;
  afterEach(() => page.classList.remove('translated-ltr'));

  /** In the steps of Chrome's translation, which never touches a text itself. */
  async function translate(element: Element) {
    page.classList.add('translated-ltr');
    await Promise.resolve();
    const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
    const texts: Text[] = [];
    while (walker.nextNode()) texts.push(walker.currentNode as Text);
    for (const text of texts) {
      const translation = document.createElement('font');
      translation.textContent = `¡${text.data.trim()}!`;
      text.before(translation);
    }
    for (const text of texts) text.parentNode!.removeChild(text);
    await Promise.resolve();
  }

  it('shows what changes, and not what has gone', async () => {
    const fixture = TestBed.createComponent(Hours);
    const { nativeElement, componentInstance } = fixture;
    document.body.append(nativeElement);
    await fixture.whenStable();
    await translate(nativeElement);
    expect(nativeElement.textContent).toBe('¡8 hours!¡of!¡late!¡work!');

    componentInstance.hours.set(9);
    componentInstance.isLate.set(false);
    await fixture.whenStable();
    expect(nativeElement.textContent).toBe('9 hours¡of!¡work!');

    await translate(nativeElement.querySelector('b'));
    componentInstance.hours.set(10);
    componentInstance.isLate.set(true);
    await fixture.whenStable();
    expect(nativeElement.textContent).toBe('10 hours¡of! late ¡work!');
  });
});
