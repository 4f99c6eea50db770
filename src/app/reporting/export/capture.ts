import { textLines, type Heading } from './heading';
import type { PictureSlice } from './pdf-document';

/** The page without its margins, in millimetres. */
const pictureWidth = 287;
const pageHeight = 210;
const margin = 5;
const headingLine = 4.1;

/**
 * Takes a picture of the element as it stands at the given width and cuts it into slices, one a
 * page, until all of it is shown.
 */
export async function captureSlices(
  elementId: string,
  width: number,
  { employee, filterText }: Heading,
  usualY: number,
): Promise<PictureSlice[]> {
  const headingEnd = (employee ? 50 : 45) + textLines(filterText).length * headingLine;
  const picture = await capture(elementId, width);
  const slices: PictureSlice[] = [];
  let y = Math.max(usualY, headingEnd);
  for (let top = 0; top < picture.height; y = margin) {
    const scale = picture.width / pictureWidth;
    const bottom = cutBetweenLines(picture, top, top + (pageHeight - margin - y) * scale);
    const png = await slicePng(picture, top, bottom);
    slices.push({ png, y, height: (bottom - top) / scale });
    top = bottom;
  }
  return slices;
}

async function capture(elementId: string, width: number): Promise<HTMLCanvasElement> {
  const element = document.getElementById(elementId);
  if (!element) throw new Error(`The page has no element "${elementId}".`);
  // Taken at once: while the library loads, the user may go on to something else.
  const copy = copyOf(element);
  const stage = document.createElement('div');
  stage.inert = true;
  stage.style.cssText = `position: absolute; left: -100000px; top: 0; width: ${width}px`;
  stage.append(copy);
  element.after(stage);
  try {
    const { snapdom } = await import('@zumer/snapdom');
    return await snapdom.toCanvas(copy, {
      backgroundColor: '#fff',
      dpr: 2,
      fast: 'auto',
      reconcile: true,
    });
  } finally {
    stage.remove();
  }
}

/** A copied select box would fall back to its first option. */
function copyOf(element: HTMLElement): HTMLElement {
  const copy = element.cloneNode(true) as HTMLElement;
  const chosen = element.querySelectorAll('select');
  copy.querySelectorAll('select').forEach((box, index) => {
    box.selectedIndex = chosen[index].selectedIndex;
  });
  return copy;
}

/**
 * The lowest place in the last part of the page where no text or line is cut through: above a heading,
 * else between two paragraphs, else between two lines.
 */
function cutBetweenLines(picture: HTMLCanvasElement, top: number, end: number): number {
  const bottom = Math.floor(end);
  if (bottom >= picture.height) return picture.height;
  const searched = Math.floor((bottom - top) / 5);
  const { width } = picture;
  const pixels = new Uint32Array(
    picture.getContext('2d')!.getImageData(0, bottom - searched, width, searched).data.buffer,
  );
  const isBlank = (row: number) => {
    const start = row * width;
    for (let x = 0; x < width; x++) {
      if (pixels[start + x] !== pixels[start - width + x]) return false;
    }
    return true;
  };
  for (const space of [56, 30, 4]) {
    let blankRows = 0;
    for (let row = searched - 1; row > 0; row--) {
      blankRows = isBlank(row) ? blankRows + 1 : 0;
      if (blankRows === space) return bottom - searched + row + space / 2;
    }
  }
  return bottom;
}

async function slicePng(picture: HTMLCanvasElement, top: number, bottom: number) {
  const slice = document.createElement('canvas');
  slice.width = picture.width;
  slice.height = bottom - top;
  slice.getContext('2d')!.drawImage(picture, 0, -top);
  const png = await new Promise<Blob | null>((resolve) => slice.toBlob(resolve));
  if (!png) throw new Error('The picture is too large.');
  return new Uint8Array(await png.arrayBuffer());
}
