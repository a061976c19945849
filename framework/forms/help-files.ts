/** Which page of the bank's help explains a form in its container, and where there is one, a single action of it. */
export class HelpRegistry {
  private static instance?: HelpRegistry;
  static getInstance = (): HelpRegistry => (this.instance ??= new HelpRegistry());

  private readonly files = new Map<string, string>();

  registerHelpFile(containerId: string, formId: string, helpFile: string): void;
  registerHelpFile(containerId: string, formId: string, actionId: string, helpFile: string): void;
  registerHelpFile(...entry: string[]): void {
    this.files.set(entry.slice(0, -1).join('_'), entry.at(-1)!);
  }

  getHelpFile(containerId: string, formId: string, actionId?: string): string | undefined {
    const form = `${containerId}_${formId}`;
    return (actionId && this.files.get(`${form}_${actionId}`)) || this.files.get(form);
  }
}
