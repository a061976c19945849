/** Until people have been told what was done, they believe that nothing was, and do it again. */
const patience = 1500;

/** Only what comes in that time. */
export const soon = <Asked>(asked: Promise<Asked>): Promise<Asked> =>
  Promise.race([asked, new Promise<never>((_, refuse) => setTimeout(() => refuse(new Error('The bank takes too long.')), patience))]);

/** Descriptions of the portal's own, for what the bank may describe otherwise. */
export class Usual<Description> {
  private readonly known = new Map<string, { description: Description; tellsOutcome: boolean }>();

  add(id: string, description: Description, tellsOutcome = false): void {
    this.known.set(id, { description, tellsOutcome });
  }

  /**
   * `status` is that of the bank's answer, which held no description. Where none came, the bank may well have one, that asks for a
   * signature perhaps: only what has been done must be told all the same.
   */
  find(id: string, status = 200): Description | undefined {
    const found = this.known.get(id);
    const hasNone = status >= 200 && status < 500;
    return found && (hasNone || found.tellsOutcome) ? found.description : undefined;
  }

  /** An outcome waits for the bank's description only so long. */
  whenOverdue(id: string, use: (description: Description) => void): void {
    const found = this.known.get(id);
    if (found?.tellsOutcome) setTimeout(() => use(found.description), patience);
  }
}
