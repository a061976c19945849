/*
 * Turns rows of counts into a bar chart and a pie for the same title. Rows are split by their
 * KIND: those of STATUS become the bars and the inner pie, those of PRODUCT the ring around it.
 * Colours go by the position of a row, not by its name, so the order of the rows decides them.
 */
import { html, type TemplateResult } from 'lit';
import type { Row } from '../../framework/binding';
import { preferences } from '../../framework/core/preferences';
import { barChart, pieChart, type Slice } from './draw';

const ofStatus = ['#3f9b63', '#e8963a', '#cf5573'];
const ofProduct = ['#1487a3', '#7a6fd0', '#8a98a5', '#5aa9bf', '#a79fe0', '#b7c0c9', '#0e5c70', '#4f45a0', '#5f6b76', '#2f6f49'];

/**
 * Colours start again when they run out: an eleventh product has the colour of the first.
 */
const slicesOf = (rows: readonly Row[], colours: readonly string[]): Slice[] =>
  rows.map(({ NAME, COUNT }, index) => ({ name: String(NAME), value: Number(COUNT), colour: colours[index % colours.length] }));

/** Charts of the company's transactions, by status and by product. */
export function statusCharts(title: string, rows: readonly Row[]): TemplateResult {
  const byKind = (kind: string) => rows.filter(({ KIND }) => KIND === kind);
  // Colours are given before the order is turned round for the bars, and the pie keeps the
  // original order.
  const statuses = slicesOf(byKind('STATUS'), ofStatus);
  // In languages that are read from the right, the bars begin there.
  const bars = preferences.isLangDirectionRTL() ? statuses.toReversed() : statuses;
  return html` <div class="status-charts">
    ${barChart({
      chartX: 40,
      chartY: 30,
      chartW: 300,
      chartH: 150,
      chartCropX: 350,
      chartCropY: 210,
      chartType: 'bar',
      data: bars.map(({ value }) => value),
      label: bars.map(({ name }) => name),
      title,
    })}
    ${pieChart(title, statuses, slicesOf(byKind('PRODUCT'), ofProduct))}
  </div>`;
}
