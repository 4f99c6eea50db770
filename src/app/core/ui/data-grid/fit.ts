/** Narrower windows are those of phones, as in the styles. */
const phoneWidth = 768;

/**
 * Tells the style of a grid by classes where its columns find no room: "unfit" on a phone, and "goes-on"
 * while more of them follow behind the edge.
 */
export class GridFit {
  /** How much room the columns need, where they had too little; cards can't tell. */
  private needed = 0;
  private columns?: unknown;

  constructor(
    private readonly frame: HTMLElement,
    private readonly scroller: HTMLElement,
    end: AbortSignal,
  ) {
    scroller.addEventListener('scroll', () => this.markEdge(), { passive: true, signal: end });
    addEventListener('resize', () => this.measure(), { signal: end });
    // What stands beside the grid may change its width, too.
    const widths = new ResizeObserver(() => requestAnimationFrame(() => this.measure()));
    widths.observe(scroller);
    end.addEventListener('abort', () => widths.disconnect());
  }

  /** Other columns may need less. Shorter texts, as of a search, turn no cards back into a table. */
  measure(columns = this.columns) {
    if (columns !== this.columns) {
      this.columns = columns;
      this.needed = 0;
      this.frame.classList.remove('unfit');
    }
    const { scrollWidth, clientWidth } = this.scroller;
    const isPhone = innerWidth < phoneWidth;
    if (isPhone && scrollWidth > clientWidth + 1) this.needed = scrollWidth;
    this.frame.classList.toggle('unfit', isPhone && this.needed > clientWidth);
    this.markEdge();
  }

  private markEdge() {
    const { scrollLeft, scrollWidth, clientWidth } = this.scroller;
    this.frame.classList.toggle('goes-on', scrollLeft + clientWidth + 1 < scrollWidth);
  }
}
