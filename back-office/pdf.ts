const linesOnPage = 55;

/** Pages with these lines, as Base64. Its library loads at first use, so that the start stays quick. */
export async function pdf(lines: string[]): Promise<string> {
  const { jsPDF } = await import('jspdf');
  const page = new jsPDF().setFontSize(11);
  page.text(lines.slice(0, linesOnPage), 20, 20);
  for (let line = linesOnPage; line < lines.length; line += linesOnPage) {
    page.addPage().text(lines.slice(line, line + linesOnPage), 20, 20);
  }
  return page.output('datauristring').split(',')[1];
}
