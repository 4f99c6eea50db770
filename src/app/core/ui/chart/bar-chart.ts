/*
 * Draws a bar chart on a canvas from rows that carry a name, a short name and a number. The
 * computed `data` and `options` follow the inputs, and a small plugin writes each number above its
 * bar. Pointer events find the row by the bar's index, so bars and `dataSource` must keep the same
 * order. A click then emits the caller's whole row.
 */
import { Component, computed, DOCUMENT, inject, input, output } from '@angular/core';
import {
  BarController,
  BarElement,
  CategoryScale,
  LinearScale,
  Tooltip,
  type ChartOptions,
  type Plugin,
} from 'chart.js';
import { BaseChartDirective, provideCharts } from 'ng2-charts';

export interface Bar {
  /**
   * Shown in the tooltip, each word with a capital first letter.
   */
  arg: string;
  /** Stands under the bar. */
  argShortName: string;
  val: number;
}

/**
 * Used in turn and then from the start again: the seventh bar has the colour of the first.
 */
const colours = ['#4B6CAA', '#66B1C7', '#A0DFB2', '#E49D7B', '#BC6372', '#594368'];

/**
 * Compares a few numbers, each in a colour of its own. Screens load it when they draw it, and say the
 * same in text beside it, for those who can't see or click it:
 *
 * ```html
 * @defer (on immediate) {
 *   <app-bar-chart label="Employees by type" [dataSource]="bars()" (barClick)="open($event)" />
 * }
 * ```
 */
@Component({
  selector: 'app-bar-chart',
  imports: [BaseChartDirective],
  providers: [
    provideCharts({
      registerables: [BarController, BarElement, CategoryScale, LinearScale, Tooltip],
    }),
  ],
  template: `
    @if (label(); as label) {
      <canvas
        baseChart
        type="bar"
        role="img"
        [attr.aria-label]="label"
        [data]="data()"
        [options]="options()"
        [plugins]="plugins"
      ></canvas>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      /* Fills its card. */
      flex: 1 0 auto;
      min-width: 0;
      /* Also in the moment before its height is set. */
      min-height: 200px;
    }
  `,
  host: { '[style.height.px]': 'height()' },
})
export class BarChart<Item> {
  readonly dataSource = input.required<readonly (Item & Bar)[]>();
  /**
   * The canvas is drawn only when this isn't empty.
   */
  readonly label = input.required<string>();
  /** In pixels. */
  readonly height = input(280);
  /** Whether the bars lead anywhere. */
  readonly isModalNeeded = input(true);
  readonly barClick = output<Item>();

  /**
   * Text on a canvas doesn't inherit the page's font, so the family is read from the body and
   * handed to the chart.
   */
  private readonly fontFamily = getComputedStyle(inject(DOCUMENT).body).fontFamily;

  protected readonly data = computed(() => ({
    labels: this.dataSource().map(({ argShortName }) => argShortName.toUpperCase()),
    datasets: [
      {
        data: this.dataSource().map(({ val }) => val),
        backgroundColor: this.dataSource().map((_, index) => colours[index % colours.length]),
        maxBarThickness: 75,
      },
    ],
  }));

  protected readonly options = computed((): ChartOptions<'bar'> => {
    const values = this.dataSource().map(({ val }) => val);
    // Equal values, or a single bar, would fill the whole height, so the axis is then asked to
    // reach 15 higher: bars of 4 get a suggested top of 19. An empty list gives Infinity and
    // -Infinity, which differ, so nothing is suggested.
    const [least, most] = [Math.min(...values), Math.max(...values)];
    const font = { family: this.fontFamily };
    return {
      maintainAspectRatio: false,
      animation: { duration: 300 },
      font,
      // The number above the tallest bar needs room.
      layout: { padding: { top: 20 } },
      scales: {
        x: { grid: { display: false }, ticks: { font } },
        y: {
          beginAtZero: true,
          suggestedMax: least === most ? most + 15 : undefined,
          ticks: { precision: 0, font },
        },
      },
      plugins: {
        legend: { display: false },
        tooltip: {
          displayColors: false,
          callbacks: {
            // Leaves the tooltip with its label line only.
            title: () => '',
            label: ({ dataIndex }) => {
              const { arg, val } = this.dataSource()[dataIndex];
              return `${capitalized(arg)} : ${val}`;
            },
          },
        },
      },
      // `bar` is undefined when the pointer is over none, which resets the cursor.
      onHover: ({ native }, [bar]) => {
        const canvas = native?.target as HTMLElement;
        canvas.style.cursor = bar && this.isModalNeeded() ? 'pointer' : '';
      },
      onClick: (_, [bar]) => {
        if (bar && this.isModalNeeded()) this.barClick.emit(this.dataSource()[bar.index]);
      },
    };
  });

  /**
   * Given to this chart alone, not registered for all charts. The constant stands below the class,
   * which works because fields are set when an instance is created.
   */
  protected readonly plugins = [valuesAboveBars];
}

const valuesAboveBars: Plugin<'bar'> = {
  id: 'valuesAboveBars',
  // Runs after the bars in each drawing, so the numbers lie on top and rise with the bars during
  // the animation.
  afterDatasetsDraw(chart) {
    const { ctx, data, options } = chart;
    const bars = chart.getDatasetMeta(0).data;
    // Saved and restored, so that font, fill and alignment don't leak into what the chart draws
    // next.
    ctx.save();
    ctx.font = `600 13px ${options.font?.family}`;
    ctx.fillStyle = '#000';
    ctx.textAlign = 'center';
    data.datasets[0].data.forEach((value, index) => {
      // Canvas y grows downwards: minus 6 puts the number above the bar's top, within the 20
      // pixels of padding when the bar is the tallest.
      ctx.fillText(String(value), bars[index].x, bars[index].y - 6);
    });
    ctx.restore();
  },
};

/**
 * Raises the first character and each one after white space, and leaves the rest alone: "on-call
 * staff" becomes "On-call Staff".
 */
function capitalized(text: string): string {
  return text.replace(/(^|\s)\S/g, (letter) => letter.toUpperCase());
}
