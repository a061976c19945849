import '../framework/bindings/classic';
import '../framework/bindings/classic/list';

export { device } from './with-templates';
