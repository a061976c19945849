// Gives the framework what it needs of payments. Loads with the first transaction form.
import { registerEditHandlers } from '../../../framework/forms/edit-handlers';
import { provideServices } from '../../../framework/forms/product-services';
import { RegisterToAdhocConversion } from './payee/sent';
import { templateForm } from './templates/form';
import './input-types';
// Forms without rules here have these buttons, too.
import '../sent/advice';
import '../sent/recall';

provideServices({ RegisterToAdhocConversion, templateForm });

/** Containers whose buttons have the usual steps of a transaction. */
registerEditHandlers('CONT_GALLERY');
