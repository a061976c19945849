interface WayBack {
  /** The result leaves the entry when the sheet is closed otherwise, and is done when the page may go elsewhere. */
  enter(close: () => void): () => Promise<void>;
}

/**
 * A page that keeps its own history gives each sheet an entry there: the phone's way back then closes the sheet, and not what lies behind
 * it.
 */
export const wayBack: WayBack = { enter: () => async () => {} };
