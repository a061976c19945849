// What the framework needs of the payments. It comes with the first transaction form.
import { registerEditHandlers } from '../../../framework/forms/edit-handlers';
import { provideServices } from '../../../framework/forms/product-services';
import { RegisterToAdhocConversion } from './payee/sent';
import { templateForm } from './templates/form';
import './input-types';
// Their buttons also stand below forms that the bank describes alone.
import '../sent/advice';
import '../sent/recall';

provideServices({ RegisterToAdhocConversion, templateForm });

/** Containers whose buttons do what is usual for a transaction. */
registerEditHandlers('CONT_GALLERY');
