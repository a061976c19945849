// Loads what each product needs from the start: the entries that open its forms, and the names of the files with their rules.
import './accounts';
import './activity';
import './bills';
import './cards';
import './cheques';
import './gallery';
import './investments';
import './invoices';
import './liquidity';
import './messages';
import './payments';
import './rates';
import './reports';
import './services';
import './shell/home';
import './shell/hooks/ads';
import './shell/hooks/grouping';
import './shell/hooks/pending';
import './shell/menus/activity-conditions';
import './shell/menus/conditions';
import './tools';
import './trade';
import './uploads';
import './user';
// The menus come last, because some entries depend on the products' forms.
import './menus/rows';
