// What shows records through templates, loaded together: a bank rarely uses only one of them.
import './form-records';
import './tiles';
