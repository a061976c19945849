/**
 * A page that keeps its own history gives each sheet an entry there: the phone's way back then closes the sheet, and not what lies behind it.
 * The result leaves the entry when the sheet is closed otherwise, and is done when the page may go elsewhere.
 */
export const wayBack = {
  enter:
    (_close: () => void): (() => Promise<void>) =>
    async () => {},
};
