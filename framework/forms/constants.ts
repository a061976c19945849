/** How a form's items are shown when nobody says otherwise: to be read. */
export const DEFAULT_FORM_MODE = 'view';
export const EDIT_MODE = 'edit';

/** Where a sub-form goes: above or below the items of the main form. */
export const DIR_TOP = 'TOP';
export const DIR_BOTTOM = 'BOTTOM';
