import '../framework/bindings/responsive';
import '../framework/bindings/responsive/list';

export { device } from './with-templates';
