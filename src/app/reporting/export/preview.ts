import type { OwnWindows } from '../../core/page/own-windows';
import type { Say } from '../../core/ui/words';

/** Opens the window of a print, which waits for the file. */
export function openPreview(ownWindows: OwnWindows, say: Say): Window | null {
  const { innerWidth, innerHeight, screen } = window;
  const preview = ownWindows.open({
    left: screen.width / 2 - innerWidth / 2,
    top: screen.height / 2 - innerHeight / 2,
    width: innerWidth * 0.8,
    height: innerHeight * 0.8,
  });
  if (preview) show(preview, say('Preparing your report...'));
  return preview;
}

/** The browser's viewer shows the file, and the user prints from there. */
export function printPreview(ownWindows: OwnWindows, preview: Window, pdf: Blob, say: Say): void {
  if (preview.closed) return;
  show(preview, say('Your report download is ready to view.'));
  ownWindows.show(preview, pdf);
}

function show(preview: Window, text: string): void {
  const { body } = preview.document;
  body.textContent = text;
  body.style.cssText = 'margin: 20vh 1rem; text-align: center; font: bold 1.25rem sans-serif';
}
