// Forms, containers, buttons and settings that the framework opens, adds or reads by itself.

export const TXN_HEADER_FORM = 'TXN_HEADER_FORM';
export const TXN_HEADER_FORM_LEFT_ALIGNED = 'TXN_HEADER_FORM_LEFT_ALIGNED';

/** A transaction's details, with all buttons that any of them may have. */
export const TXN_DETAILS = 'TXN_ACT_SUMRY_CON_ID';

/** What the user reads once the bank has answered. */
export const CONFIRMATION_FORM = 'CONTAINER_VYR_CONFIRM';
export const CONFIRMATION_HEADER_FORM = 'VYR_CONFIRM_FORM';

/** Entries of a button's pre-processor map. */
export const PRECONFIRM = 'PRECONFIRM';
export const REAUTH = 'REAUTH';
export const PRECONFIRM_FORM_ID = 'PRECONFIRM_FORM_ID';
export const CONFIRM_FORM_ID = 'CONFIRM_FORM_ID';
export const YES_FLAG = 'Y';

/** Request types. */
export const CONFIRM = 'CONFIRM';
export const VALIDATE = 'VALIDATE';

export const PRE_CONFIRM_WIN = 'PRE_CONFIRM_WIN';
export const CONFIRM_PRECONFIRM_ACTION = 'CONFIRM_PRECONFIRM';
export const CANCEL_PRECONFIRM_ACTION = 'CANCEL_PRECONFIRM';
export const BACK_PRECONFIRM_ACTION = 'BACK_PRECONFIRM';

export const TXN_SIGNING_FORM = 'TXN_SIGNING_MAINFORM';
export const REAUTH_FORM_CONT = 'REAUTH_FORM_CONT';
export const SUBMIT_REAUTH_ACTION = 'SUBMIT_REAUTH';
export const CANCEL_REAUTH_ACTION = 'CANCEL_REAUTH';
/** Fields of the signing form: the challenge, and what the user answers. */
export const REAUTH_CHALLENGE = 'REAUTH_CHALLENGE';
export const REAUTH_PARAM = 'PARAM1';
export const REAUTH_RESPONSE = 'PARAM2';
