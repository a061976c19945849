import { paymentForms } from '../../payments/core/forms';
import { tellMetadataFailure } from '../../../framework/forms/dialogs';

/** Opens a payment form; says so where this bank doesn't have it. */
export const withPaymentForm = (formId: string, open: () => unknown): void =>
  void (Object.hasOwn(paymentForms, formId) ? open() : tellMetadataFailure());
