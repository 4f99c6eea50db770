import type { jsPDF, jsPDFOptions } from 'jspdf';

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** An empty A4 document with the logo; the library is loaded when the first one is written. */
export async function newPdf(title: string, options: jsPDFOptions, logoBox: Box): Promise<jsPDF> {
  const [{ jsPDF }, logo] = await Promise.all([import('jspdf'), loadLogo()]);
  // The library would look for Arabic in every text, and these fonts have none.
  Object.assign(jsPDF.API, { processArabic: undefined });
  const pdf = new jsPDF({ ...options, format: 'a4', compress: true });
  pdf.setDocumentProperties({ title });
  printWesternText(pdf);
  // Tables ask for the fonts at every cell.
  const fonts = pdf.getFontList();
  pdf.getFontList = () => fonts;
  if (logo) {
    const { width, height } = pdf.getImageProperties(logo);
    const scale = Math.min(logoBox.width / width, logoBox.height / height);
    pdf.addImage(logo, 'PNG', logoBox.x, logoBox.y, width * scale, height * scale);
  }
  return pdf;
}

let logo: Promise<Uint8Array | undefined> | undefined;

/** A report without its logo is better than none. */
function loadLogo(): Promise<Uint8Array | undefined> {
  return (logo ??= fetch('/assets/images/brand/telvaro_logo.png')
    .then(async (reply) => (reply.ok ? new Uint8Array(await reply.arrayBuffer()) : undefined))
    .catch(() => undefined));
}

/** The fonts of every PDF viewer are Western: one other letter would garble the text around it. */
function printWesternText({ internal: { events } }: jsPDF): void {
  for (const token of Object.keys(events.getTopics()['preProcessText'])) events.unsubscribe(token);
  events.subscribe('preProcessText', (printed: { text: string | string[] }) => {
    const { text } = printed;
    printed.text = Array.isArray(text) ? text.map(westernText) : westernText(text);
  });
}

const westernSigns = '€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ';
const plainLetters: Record<string, string> = { Ł: 'L', ł: 'l', Đ: 'D', đ: 'd', ı: 'i' };

function westernText(text: string): string {
  return text.replace(/[\u0100-\u{10ffff}]/gu, (sign) => {
    if (westernSigns.includes(sign)) return sign;
    const [letter] = sign.normalize('NFD');
    return plainLetters[letter] ?? (letter < '\u0100' ? letter : '?');
  });
}
