const linesOnPage = 55;

/** Pages with these lines, as Base64. */
export function pdf(lines: string[]): Promise<string> {
  const pages = Array.from({ length: Math.ceil(lines.length / linesOnPage) || 1 }, (_, page) =>
    lines.slice(page * linesOnPage, (page + 1) * linesOnPage),
  );
  return pdfPages(pages);
}

/** The same, each page with lines of its own. Its library loads at first use, so that the start stays quick. */
export async function pdfPages(pages: string[][]): Promise<string> {
  const { jsPDF } = await import('jspdf');
  const file = new jsPDF().setFontSize(11);
  for (const [index, lines] of pages.entries()) {
    if (index) file.addPage();
    file.text(lines, 20, 20);
  }
  return file.output('datauristring').split(',')[1];
}
