// Where the bank has branches and cash machines, by city.
import { get } from '../shell/fields';
import { change, defineForm, isComplete } from '../shell/form';

const none = 'NO_DATA';

/** The last city that was searched stays until the page is closed, for whoever comes back to the list. */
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
