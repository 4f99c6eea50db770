import { Component, computed, DOCUMENT, inject, input } from '@angular/core';
import { ArcElement, DoughnutController, Legend, Tooltip, type ChartOptions } from 'chart.js';
import { BaseChartDirective, provideCharts } from 'ng2-charts';

/**
 * The parts of a whole. A click hides one, its legend shows it again. Load it on demand, as
 * `app-bar-chart`; its label says the same in words.
 */
@Component({
  selector: 'app-pie-chart',
  imports: [BaseChartDirective],
  providers: [provideCharts({ registerables: [ArcElement, DoughnutController, Legend, Tooltip] })],
  template: `
    @if (label(); as label) {
      <canvas
        baseChart
        type="doughnut"
        role="img"
        [attr.aria-label]="label"
        [data]="data()"
        [options]="options"
      ></canvas>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      min-width: 0;
      height: 188px;
    }
  `,
})
export class PieChart {
  readonly dataSource =
    input.required<readonly { name: string; colour: string; count: number }[]>();

  private readonly font = { family: getComputedStyle(inject(DOCUMENT).body).fontFamily };

  protected readonly label = computed(() =>
    this.dataSource()
      .map(({ name, count }) => `${name}: ${count}`)
      .join(', '),
  );
  protected readonly data = computed(() => ({
    labels: this.dataSource().map(({ name }) => name),
    datasets: [
      {
        data: this.dataSource().map(({ count }) => count),
        backgroundColor: this.dataSource().map(({ colour }) => colour),
      },
    ],
  }));
  protected readonly options: ChartOptions<'doughnut'> = {
    maintainAspectRatio: false,
    cutout: '30%',
    onClick: (_event, [part], chart) => {
      if (!part) return;
      chart.toggleDataVisibility(part.index);
      chart.update();
    },
    plugins: {
      legend: { position: 'right', labels: { font: this.font, boxWidth: 14 } },
      tooltip: { displayColors: false },
    },
  };
}
