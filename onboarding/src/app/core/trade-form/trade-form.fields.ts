/*
 * Describes the trade licence form as data: for each control its message, checks, limits and hint.
 * The page builds its form group from this, and the entity types come in as a function because
 * they are loaded later.
 */
import { Validators } from '@angular/forms';
import { notBefore } from '../forms/checks';
import { date, type Field, type Fields, select, text, type Values } from '../forms/fields';
import type { Option } from '../forms/options';
import { hasPassed } from '../forms/wire';
import { pattern } from '../models';

const error = (name: string) => `TradeForm.Validation.ENTER_VALID_${name}`;

/** The details of an expired licence are kept as well, but the applicant must know that it will not do. */
export const ofExpired =
  (expiryDate: string): Field['hint'] =>
  (values) =>
    hasPassed(values[expiryDate]) ? 'Fields.LICENCE_EXPIRED' : '';

/**
 * The first character must be a letter or a digit, and three are the least: "A-1" passes, "-A1"
 * and "A1" do not.
 */
export const licenceNumber = (message: string) => ({
  ...text(message, Validators.pattern(/^[A-Za-z0-9][A-Za-z0-9/-]*$/), Validators.minLength(3)),
  only: /[A-Za-z0-9/-]/,
  most: 20,
});

export const tradeFields = (entityTypes: () => readonly Option[]) =>
  ({
    trade_license_number: licenceNumber(error('TRADE_LICENSE_NAME')),
    company_name: { ...text(error('COMPANY_NAME'), Validators.pattern(pattern.companyNameRegex)), most: 150, fills: 'organization' },
    entityType: select(error('SELECT_TYPE'), entityTypes),
    incorporationDate: date(error('INCORPORATION_DATE'), 'past'),
    expiryDate: {
      ...date(error('EXPIRY_DATE')),
      // Built from the form's values, because the earliest expiry date depends on the
      // incorporation date entered beside it.
      checks: ({ incorporationDate }: Values) => [Validators.required, notBefore(incorporationDate)],
      hint: ofExpired('expiryDate'),
    },
  }) satisfies Fields;
