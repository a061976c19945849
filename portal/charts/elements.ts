/** One element of a drawing that was saved as data: its kind, and its attributes by name. */
type DrawnElement = { type: string } & Record<string, unknown>;

const kinds = ['rect', 'circle', 'ellipse', 'path', 'text'];
/** Only harmless attributes: the list must not run any code. */
const isPlain = (name: string): boolean => /^[a-z][a-z0-9-]*$/i.test(name) && !/^on|href|^style$/i.test(name);

/** Makes the elements of a drawing from its list, or from that as JSON. Unknown kinds are left out. */
export function readElements(list: string | readonly DrawnElement[]): SVGElement[] {
  const records = typeof list === 'string' ? (JSON.parse(list) as DrawnElement[]) : list;
  return records
    .filter((record) => kinds.includes(record?.type))
    .map(({ type, text, path, ...others }) => {
      const element = document.createElementNS('http://www.w3.org/2000/svg', type);
      if (text !== undefined) element.textContent = String(text);
      // A path may come as a list of its steps.
      if (path !== undefined) element.setAttribute('d', [path].flat(2).join(' '));
      for (const [name, value] of Object.entries(others)) if (isPlain(name)) element.setAttribute(name, String(value));
      return element;
    });
}
