// What each product has ready from the start: the ways in, and which files hold the rules of which forms.
import './accounts';
import './activity';
import './cards';
import './cheques';
import './gallery';
import './menus/workspace';
import './payments';
import './shell/home';
import './shell/hooks/grouping';
import './shell/hooks/pending';
import './shell/menus/activity-conditions';
import './shell/menus/conditions';
import './structures';
import './uploads';
import './user';
