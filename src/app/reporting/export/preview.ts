/** Opens the window of a print in the click itself: after a wait the browser would block it. */
export function openPreview(): Window | null {
  const { innerWidth, innerHeight, screen } = window;
  const features = {
    left: screen.width / 2 - innerWidth / 2,
    top: screen.height / 2 - innerHeight / 2,
    width: innerWidth * 0.8,
    height: innerHeight * 0.8,
  };
  const preview = window.open(
    '',
    '_blank',
    Object.entries(features)
      .map(([name, value]) => `${name}=${Math.round(value)}`)
      .join(),
  );
  if (preview) say(preview, 'Preparing your report...');
  return preview;
}

/** The browser's viewer shows the file, and the user prints from there. */
export function printPreview(preview: Window, pdf: Blob): void {
  if (preview.closed) return;
  say(preview, 'Your report download is ready to view.');
  // The viewer reads the address again to save or print, so it stays valid as long as the page.
  preview.location.href = URL.createObjectURL(pdf);
}

function say(preview: Window, text: string): void {
  const { body } = preview.document;
  body.textContent = text;
  body.style.cssText = 'margin: 20vh 1rem; text-align: center; font: bold 1.25rem sans-serif';
}
