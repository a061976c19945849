import { tellMetadataFailure } from '../../../framework/forms/dialogs';
import { findForm } from '../transactions';

/** Opens a payment form; says so where this bank doesn't have it. */
export const withPaymentForm = (formId: string, open: () => unknown): void => void (findForm(formId) ? open() : tellMetadataFailure());
