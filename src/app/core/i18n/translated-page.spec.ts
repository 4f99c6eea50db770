import { Component, signal, TemplateRef, viewChild, ViewContainerRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { followPage } from './translated-page';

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

@Component({
  selector: 'app-roster',
  template: `@if (isLate()) {
      late
    } @else {
      on time
    }
    <p>
      @for (name of names(); track name) {
        {{ name }}{{ mark() }}
      }
    </p>
    <ng-template #note>note{{ mark() }}</ng-template>
    <ng-container #notes />`,
})
class Roster {
  readonly isLate = signal(true);
  readonly names = signal(['Ann', 'Bob', 'Cy']);
  readonly mark = signal('.');
  readonly note = viewChild.required('note', { read: TemplateRef });
  readonly notes = viewChild.required('notes', { read: ViewContainerRef });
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

  describe('in Safari', () => {
    beforeAll(followPage);

    /** In Safari's steps: what stood in a sentence goes, in any order, before the translation comes. */
    async function translateInPlace(...parents: Element[]) {
      for (const parent of parents) {
        const texts = [...parent.childNodes].filter((node) => node instanceof Text);
        const translations = texts.map((text) => new Text(`¡${text.data.trim()}!`));
        for (const text of [...texts.slice(1), texts[0]]) parent.removeChild(text);
        parent.append(...translations);
      }
      await Promise.resolve();
    }

    it('shows what changes, and nothing in the wrong place', async () => {
      const fixture = TestBed.createComponent(Hours);
      const { nativeElement, componentInstance } = fixture;
      document.body.append(nativeElement);
      await fixture.whenStable();
      const amount = nativeElement.querySelector('b');
      await translateInPlace(amount, nativeElement);
      expect(nativeElement.textContent).toBe('¡8 hours!¡of!¡late!¡work!');

      for (const hours of [9, 10]) {
        componentInstance.hours.set(hours);
        componentInstance.isLate.set(false);
        await fixture.whenStable();
        expect(nativeElement.textContent).toBe(`${hours} hours¡of!¡late!¡work!`);
        await translateInPlace(amount);
        expect(amount.textContent).toBe(`¡${hours} hours!`);
      }
    });

    it('leaves alone what nobody translates', async () => {
      const fixture = TestBed.createComponent(Roster);
      const { nativeElement, componentInstance: roster } = fixture;
      document.body.append(nativeElement);
      const shown = async () => {
        await fixture.whenStable();
        return nativeElement.textContent.replace(/\s+/g, ' ').trim();
      };
      expect(await shown()).toBe('late Ann. Bob. Cy.');
      roster.isLate.set(false);
      roster.names.set(['Cy', 'Ann', 'Bob']);
      expect(await shown()).toBe('on time Cy. Ann. Bob.');
      roster.isLate.set(true);
      roster.names.set(['Cy', 'Dee', 'Bob']);
      roster.mark.set('!');
      expect(await shown()).toBe('late Cy! Dee! Bob!');

      const notes = roster.notes();
      const kept = notes.createEmbeddedView(roster.note());
      expect(await shown()).toBe('late Cy! Dee! Bob! note!');
      notes.detach();
      notes.createEmbeddedView(roster.note());
      fixture.detectChanges();
      await shown();
      notes.insert(kept);
      roster.mark.set('?');
      expect(await shown()).toBe('late Cy? Dee? Bob? note?note?');
    });
  });
});
