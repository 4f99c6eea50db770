import type { OwnWindows } from '../../core/page/own-windows';

/** Prints what an element shows, on a page of its own. Answers whether the browser let it open. */
export function printPage(ownWindows: OwnWindows, element: HTMLElement): boolean {
  const page = ownWindows.open({ top: 0, left: 0, height: screen.availHeight });
  if (!page) return false;
  page.document.title = 'Print tab';
  const style = page.document.createElement('style');
  style.textContent = styles;
  page.document.head.append(style);
  page.document.body.append(...element.cloneNode(true).childNodes);
  const begin = Date.now();
  page.print();
  // Computers wait here for the end of the print dialog. Phones show it afterwards, and never without the window.
  if (Date.now() - begin > 500) page.close();
  return true;
}

const styles = `
  body { font: 10px/1.4 sans-serif; }
  h1, h2 { font-size: 19px; }
  .header { display: grid; grid-template-columns: 1fr 1fr; }
  .total { font-weight: bold; text-align: right; }
  table { width: 100%; border-collapse: collapse; font: inherit; }
  thead { display: table-header-group; }
  th, td { padding: 4px; border-bottom: 1px solid #ccc; text-align: left; vertical-align: top; }
  th:nth-child(-n + 3) { width: 20%; }
  th:nth-child(4), th:nth-child(5) { width: 10%; }
  th:nth-child(5), td:nth-child(5) { text-align: right; }
  td:nth-child(5) { font-weight: bold; text-transform: capitalize; }
  tr, p, ul { break-inside: avoid; }
`;
