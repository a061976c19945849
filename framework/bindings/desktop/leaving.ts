import { isBegun, typed } from '../../elements/leaving';

/** Whoever reloads or closes the window is asked first when a form would be lost. */
addEventListener('beforeunload', (event) => {
  if (document.querySelector(`.window [${typed}]`) || isBegun(document)) event.preventDefault();
});
