/*
 * Drives the rendered tree as a user would, by keys, search box and button, in one long test whose
 * steps build on each other: focus, open rows and node order carry over from one to the next.
 * After each key it waits until the component has settled, because focus moves only after a
 * render.
 */
import { TestBed } from '@angular/core/testing';
import { Tree, type TreeNode } from './tree';

const node = (text: string, children?: TreeNode[]): TreeNode => ({
  key: text,
  text,
  data: 0,
  children,
});
/**
 * Far more than the 50 rows that are drawn in one portion.
 */
const papers = Array.from({ length: 400 }, (_, index) => node(`Paper ${index + 1}`));

it('leads by keys through more rows than it draws at first, prints and folds them', async () => {
  const fixture = TestBed.createComponent(Tree);
  fixture.componentRef.setInput('label', 'Documents');
  fixture.componentRef.setInput('nodes', [node('Letters', papers), node('Forms', [])]);
  await fixture.whenStable();
  const host: HTMLElement = fixture.nativeElement;
  // Elements take the focus only while they are in the document.
  document.body.append(host);
  const rows = () => host.querySelectorAll<HTMLElement>('[role=treeitem]');
  const focused = () => document.activeElement?.getAttribute('aria-label');
  const press = async (key: string) => {
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true });
    document.activeElement!.dispatchEvent(event);
    await fixture.whenStable();
    return focused();
  };

  rows()[0].focus();
  expect([await press('Enter'), rows()[0].ariaExpanded]).toEqual(['Letters', 'true']);
  expect(rows().length).toBeLessThan(100);
  expect(await press('ArrowRight')).toBe('Paper 1');
  expect(await press('ArrowUp')).toBe('Letters');
  // The letter skips 400 papers to a row not drawn yet, so the tree has to draw up to it first.
  expect(await press('f')).toBe('Forms');
  expect(await press('ArrowUp')).toBe('Paper 400');
  expect(host.querySelectorAll('[role=treeitem][tabindex="0"]')).toHaveLength(1);
  expect(await press('ArrowLeft')).toBe('Letters');
  // The first press led from the paper to its parent; this one folds the parent, which keeps the
  // focus.
  expect([await press('ArrowLeft'), rows().length]).toEqual(['Letters', 2]);
  expect(await press('End')).toBe('Forms');
  expect(await press('Home')).toBe('Letters');

  await press('End');
  // Same keys in another order: the focus must follow the row, not its place.
  fixture.componentRef.setInput('nodes', [node('Forms', []), node('Letters', papers)]);
  await fixture.whenStable();
  expect(focused()).toBe('Forms');

  await press('End');
  await press('Enter');
  dispatchEvent(new Event('beforeprint'));
  expect(rows()).toHaveLength(402);

  const search = host.querySelector('input')!;
  search.value = 'paper 40';
  search.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  // Paper 40, Paper 400 and the parent that holds them.
  expect(rows()).toHaveLength(3);
  host.querySelector<HTMLElement>('.btn-link')!.click();
  await fixture.whenStable();
  expect(rows()).toHaveLength(1);
});
