import { BarChart, FunnelChart, GaugeChart, LineChart, PictorialBarChart, PieChart } from 'echarts/charts';
import { GridComponent, LegendScrollComponent, MarkLineComponent, TooltipComponent } from 'echarts/components';
import { init, use } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';

// Only what charts.ts can ask for: the whole library is four times as large.
use([
  BarChart,
  FunnelChart,
  GaugeChart,
  LineChart,
  PictorialBarChart,
  PieChart,
  GridComponent,
  LegendScrollComponent,
  MarkLineComponent,
  TooltipComponent,
  CanvasRenderer,
]);

export { init };
