import type { PdfPicture } from './pdf-document';
import { newPdf } from './new-pdf';

/** Draws slices of a page picture, a landscape page each, below a small heading; in millimetres. */
export async function writePicture({ heading, slices, caption }: PdfPicture): Promise<ArrayBuffer> {
  const pdf = await newPdf(
    heading.report,
    { orientation: 'l', unit: 'mm' },
    { x: 0, y: 0, width: 35, height: 15 },
  );
  const write = (text: string, size: number, style: string, y: number) =>
    pdf.setFont('helvetica', style).setFontSize(size).text(text, 5, y);

  write(heading.client, 14, 'bold', 25);
  pdf.setTextColor(40);
  write(heading.user, 10, 'italic', 30);
  write(heading.report, 10, 'bold', 35);
  write(heading.generated, 10, 'normal', 40);
  write(heading.employee, 10, 'normal', 45);
  write(heading.filterText, 10, 'normal', heading.employee ? 50 : 45);

  slices.forEach(({ png, y, height }, index) => {
    if (index) pdf.addPage();
    pdf.addImage(png, 'PNG', 5, y, 287, height, undefined, 'FAST');
    // On the upper edge of the picture, whose background would cover the lower half of a "y".
    if (caption && !index) pdf.setFont('helvetica', 'bold').setFontSize(7).text(caption, 7, 55);
  });
  return pdf.output('arraybuffer');
}
