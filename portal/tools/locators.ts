// Searches the bank's branches and cash machines in a city.
import { get } from '../shell/fields';
import { change, defineForm, isComplete } from '../shell/form';

const none = 'NO_DATA';

/** Remembers the last city until the page is closed, so that the user can return to the list. */
function locator(formId: string, field: string, button: string, results: string): void {
  let city = none;
  defineForm({
    formId,
    on: {
      vyrafterinitialized: { form: (fm) => (city === none ? undefined : change(fm, { set: { [field]: city } })) },
      vyrclick: {
        async [button](fm) {
          if (!(await isComplete(fm))) return;
          city = get(fm, field) || none;
          fm.reloadData(results);
        },
      },
      vyrbeforeload: { [results]: () => ({ CITY: city }) },
    },
  });
}

locator('FORM_LOCATE_BRANCH', 'BRANCH_LIST', 'BRANCH_SEARCH_BTN', 'BRANCH_SEARCH_RESULT');
locator('FORM_LOCATE_ATM', 'ATM_LIST', 'ATM_SEARCH_BTN', 'ATM_SEARCH_RESULT');
