import { Component, computed, DOCUMENT, inject, input } from '@angular/core';
import {
  BarController,
  BarElement,
  CategoryScale,
  Legend,
  LinearScale,
  LineController,
  LineElement,
  PointElement,
  Tooltip,
  type ChartData,
  type ChartOptions,
} from 'chart.js';
import { BaseChartDirective, provideCharts } from 'ng2-charts';

export interface Series {
  name: string;
  colour: string;
  /** One for each label; none draws nothing there. */
  values: readonly (number | null)[];
}

/**
 * Amounts over time, as bars that stand on one another or as lines. Load it on demand, as
 * `app-bar-chart`, and say the same in text beside it.
 */
@Component({
  selector: 'app-series-chart',
  imports: [BaseChartDirective],
  providers: [
    provideCharts({
      registerables: [
        BarController,
        BarElement,
        CategoryScale,
        Legend,
        LinearScale,
        LineController,
        LineElement,
        PointElement,
        Tooltip,
      ],
    }),
  ],
  template: `
    @if (label(); as label) {
      <canvas
        baseChart
        role="img"
        [type]="type()"
        [attr.aria-label]="label"
        [data]="data()"
        [options]="options()"
      ></canvas>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      /* Fills its card, and becomes smaller with it. */
      flex: 1 0 auto;
      min-width: 0;
      min-height: 0;
      height: 260px;
    }
  `,
})
export class SeriesChart {
  readonly type = input.required<'bar' | 'line'>();
  readonly label = input.required<string>();
  /** Under the chart, one for each point in time. */
  readonly labels = input.required<readonly string[]>();
  readonly series = input.required<readonly Series[]>();
  /** The lines that explain a point, the first as a heading. */
  readonly tooltip = input.required<(point: number, series: number) => string[]>();

  private readonly fontFamily = getComputedStyle(inject(DOCUMENT).body).fontFamily;

  protected readonly data = computed((): ChartData<'bar' | 'line', (number | null)[]> => ({
    labels: [...this.labels()],
    datasets: this.series().map(({ name, colour, values }) => ({
      label: name,
      data: [...values],
      backgroundColor: colour,
      borderColor: colour,
      maxBarThickness: 50,
      stack: 'all',
    })),
  }));

  protected readonly options = computed((): ChartOptions<'bar' | 'line'> => {
    const font = { family: this.fontFamily };
    const stacked = this.type() === 'bar';
    return {
      maintainAspectRatio: false,
      animation: { duration: 300 },
      font,
      scales: {
        x: { stacked, grid: { display: !stacked }, ticks: { font } },
        y: { stacked, beginAtZero: stacked, ticks: { font } },
      },
      plugins: {
        legend: { position: 'bottom', labels: { font, boxWidth: 14 } },
        tooltip: {
          displayColors: false,
          callbacks: {
            title: ([{ dataIndex, datasetIndex }]) => this.tooltip()(dataIndex, datasetIndex)[0],
            label: ({ dataIndex, datasetIndex }) =>
              this.tooltip()(dataIndex, datasetIndex).slice(1),
          },
        },
      },
    };
  });
}
