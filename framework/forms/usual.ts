/** How long an outcome may wait for the bank's description of its form. Until people have been told, they might do the same again. */
const patience = 1500;

/** Fails when the answer takes longer than that. */
export const soon = <Asked>(asked: Promise<Asked>): Promise<Asked> =>
  Promise.race([asked, new Promise<never>((_, refuse) => setTimeout(() => refuse(new Error('The bank takes too long.')), patience))]);

/** Descriptions of the portal's own, for what the bank may describe otherwise. */
export class Usual<Description> {
  private readonly known = new Map<string, { description: Description; tellsOutcome: boolean }>();

  add(id: string, description: Description, tellsOutcome = false): void {
    this.known.set(id, { description, tellsOutcome });
  }

  /**
   * `status` is that of an answer without a description. Where the bank has none, ours serves. Where it couldn't answer, it may have one
   * that asks for more, such as a signature: then ours serves only to tell an outcome.
   */
  find(id: string, status = 200): Description | undefined {
    const found = this.known.get(id);
    const hasNone = status >= 200 && status < 500;
    return found && (hasNone || found.tellsOutcome) ? found.description : undefined;
  }

  /** Uses ours for an outcome when the bank's is overdue. */
  whenOverdue(id: string, use: (description: Description) => void): void {
    const found = this.known.get(id);
    if (found?.tellsOutcome) setTimeout(() => use(found.description), patience);
  }
}
