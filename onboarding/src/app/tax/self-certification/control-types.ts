import { type Field, multi, type Values } from '../../core/forms/fields';

/** The entities that one person can certify for at once. */
export const entities = ['1', '2', '3', '4', '5', '6'] as const;
export type Entity = (typeof entities)[number];

/** How a person can control a company, a trust, or an arrangement that works like one. */
export const controlTypes = [
  { title: 'COMPANY', rows: ['company_ownership', 'company_other_means', 'company_senior_official'] },
  { title: 'TRUST', rows: ['trust_settlor', 'trust_trustee', 'trust_protector', 'trust_beneficiary', 'trust_other'] },
  {
    title: 'ARRANGEMENT',
    rows: ['arrangement_settlor', 'arrangement_trustee', 'arrangement_protector', 'arrangement_beneficiary', 'arrangement_other'],
  },
] as const;
export type SubCategory = (typeof controlTypes)[number]['rows'][number];
export const subCategories: readonly SubCategory[] = controlTypes.flatMap(({ rows }) => [...rows]);

export const isControlled = (values: Values, entity: Entity): boolean =>
  subCategories.some((row) => (values[row] as readonly string[] | undefined)?.includes(entity));

export const missingControl = 'CRSControlPersonetails.Validation.SELECT_TYPE_OF_CONTROL';
/** The first row speaks for the whole matrix: the first entity is always certified, so something must be ticked for it. */
export const [speaker] = subCategories;

/** Each row holds the entities that are ticked in it. */
export const controlFields = Object.fromEntries(
  subCategories.map((row): [SubCategory, Field<readonly string[]>] => [
    row,
    {
      ...multi(
        missingControl,
        entities.map((entity) => ({ value: entity, name: entity })),
      ),
      checks: (values) => (row === speaker && !isControlled(values, '1') ? [() => ({ required: true })] : []),
    },
  ]),
) as Record<SubCategory, Field<readonly string[]>>;
