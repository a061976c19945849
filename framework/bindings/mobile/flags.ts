/** What the whole page must know while it moves. */
export const flags = {
  /** A logout runs: moves through the history are left alone until the page is gone. */
  logoutInProgress: false,
  /** The home button moves through the history by itself: the next move is none of ours. */
  homeInProgress: false,
};
