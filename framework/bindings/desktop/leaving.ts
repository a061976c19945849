import { isBegun, typed } from '../../elements/leaving';

/** Before a reload, or when the window is closed, the browser asks the user if a form would be lost. */
addEventListener('beforeunload', (event) => {
  if (document.querySelector(`.window [${typed}]`) || isBegun(document)) event.preventDefault();
});
