/** A page with these lines, as Base64. Its library loads at first use, so that the start stays quick. */
export async function pdf(lines: string[]): Promise<string> {
  const { jsPDF } = await import('jspdf');
  const page = new jsPDF();
  page.text(lines, 20, 20);
  return page.output('datauristring').split(',')[1];
}
