// What each product has ready from the start: the ways in, and which files hold the rules of which forms.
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
// Last: entries that wait for a form ask what the products have brought.
import './menus/rows';
