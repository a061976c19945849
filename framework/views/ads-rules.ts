import type { Row } from '../binding';
import { workspaceMetadata } from '../core/workspaces';
import { convertStringToDateObject } from '../forms/formats';
import { isDate } from '../core/vyr';
import { TMM } from './model';

// Which ads a place is meant for: rules such as "(BALANCE>=1000)", and the products that ads are booked for.

const operators = ['<>', '<=', '>=', '<', '>', '='] as const;
type Operator = (typeof operators)[number];

/** Less than 0, 0 or more, as the actual value stands to the operand; NaN when the two can't be compared. */
const tests: Record<Operator, (order: number) => boolean> = {
  '<>': (order) => order !== 0,
  '<=': (order) => order <= 0,
  '>=': (order) => order >= 0,
  '<': (order) => order < 0,
  '>': (order) => order > 0,
  '=': (order) => order === 0,
};

const operatorIn = (text: string): Operator | undefined => operators.find((operator) => text.includes(operator));

/** Operator and operand of a rule; null for one without an operator. */
export function getQualiferValue(expression: string): string | null {
  const operator = operatorIn(expression);
  if (!operator) return null;
  const [operand] = expression.slice(expression.indexOf(operator) + operator.length).split(')');
  return operator + operand.trim();
}

function isTrue(qualifier: string, compare: (operand: string) => number): boolean {
  const operator = operatorIn(qualifier);
  return Boolean(operator) && tests[operator!](compare(qualifier.slice(qualifier.indexOf(operator!) + operator!.length).trim()));
}

const textOrder = (one: string, other: string): number => Number(one > other) - Number(one < other);

/** Numbers by size, texts character by character. */
export const isRuleQualified = (actual: number | string, qualifier: string): boolean =>
  isTrue(qualifier, (operand) => (typeof actual === 'number' ? actual - (operand ? Number(operand) : NaN) : textOrder(actual, operand)));

/** The same for day/month/year texts. */
export const isRuleQualified_date = (actual: string, qualifier: string): boolean =>
  isTrue(qualifier, (operand) => {
    const [day, limit] = [actual, operand].map((text) => convertStringToDateObject(text));
    return isDate(day) && isDate(limit) ? Math.round((day.getTime() - limit.getTime()) / 86_400_000) : NaN;
  });

interface AdsData {
  ADS_TARGET_MAP_DATA?: { ADS_VIEW_ID?: string; PRIORITY?: string; ADS_TARGET_TYPE?: string; ADS_TARGET_ID?: string }[];
  WS_DEF_ADS_MAP_DATA?: { WORKSPACE_ID?: string; ADS_IMAGE_NAME?: string }[];
}

const productOf = (record?: object): string | null => String((record as Row | undefined)?.OD_PRODUCT ?? '') || null;

/** The product of the place that the ads of this view are meant for. */
export function getAdsTargetProductCode(viewId: string, { ADS_TARGET_MAP_DATA: targets = [] }: AdsData): string | null {
  const target = targets.find(({ ADS_VIEW_ID, PRIORITY }) => ADS_VIEW_ID === viewId && PRIORITY === '1') ?? { ADS_TARGET_TYPE: 'WSP' };
  const id = target.ADS_TARGET_ID ?? '';
  if (target.ADS_TARGET_TYPE === 'WSP') return productOf(workspaceMetadata.getUpdatedWS());
  if (target.ADS_TARGET_TYPE === 'LAY') return productOf(workspaceMetadata.getUpdatedLayoutDef(id));
  if (target.ADS_TARGET_TYPE === 'WGT') return TMM.getViewMetaData(TMM.getDefaultView(id) ?? '')?.PRODUCT_CODE ?? null;
  return null;
}

export const getWorkspaceDefAdsUrl = (workspaceId: string, { WS_DEF_ADS_MAP_DATA: ads = [] }: AdsData): string | undefined =>
  ads.find(({ WORKSPACE_ID }) => WORKSPACE_ID && WORKSPACE_ID === workspaceId)?.ADS_IMAGE_NAME;
