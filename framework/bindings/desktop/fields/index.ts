/*
 * On import, tells the shared form fields how they behave on the desktop, replaces three of them
 * with the desktop's own classes, and makes FormWindow the container of a form in both the WINDOW
 * and the APP layout.
 */
import { PLCR } from '../../../core/component-registry';
import { registerFields } from '../../../elements/fields';
import { LookupInWindow } from '../../../elements/fields/lookup-in-window';
import { FormWindow } from '../../../elements/windows/form-window';
import { openWindow } from '../../../elements/windows/window';
import { vyrDateField } from './date';
import { vyrHiddenField } from './hidden';

/**
 * Both flags at once, shared by the four kinds of field below that need them; a change here
 * reaches all four.
 */
const always = { unasked: true, writeUnchanged: true };

registerFields(
  {
    sync: {
      'vyr-textarea': { writeUnchanged: true },
      'vyr-amountfield': { writeUnchanged: true },
      'vyr-combobox': { unasked: true },
      'vyr-spinnerfield': { unasked: true },
      'vyr-datefield': always,
      'vyr-radiogroup': always,
      'vyr-checkboxgroup': always,
      'vyr-hidden': always,
    },
    fillsAmount: true,
    waitsForChoice: true,
    locksButtons: true,
    cover: (title, content) => openWindow({ title, content, leave() {} }),
  },
  { 'vyr-datefield': vyrDateField, 'vyr-editablelookup': LookupInWindow, 'vyr-hidden': vyrHiddenField },
);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, FormWindow);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, FormWindow);
