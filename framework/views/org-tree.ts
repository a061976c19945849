import { asList } from '../core/lists';
import type { Row } from '../binding';

/** A node as the bank sends it. */
export interface OrgInput {
  /** What stands in the box, such as an account. */
  text?: Row;
  /** What flows into it from the node above; a blank where nothing does. */
  instDetail?: Row | string;
  children?: OrgInput | OrgInput[];
  toolTip?: string;
  suspended?: unknown;
  /** 0: an empty box. 2: what stands in it can be opened. */
  visibility?: number | string;
  typeOfStr?: string;
  dbid?: unknown;
}

/** A box in the tree. Callers get the node itself, not a copy, and may mark it. */
export class OrgNode {
  readonly node: Row | '';
  readonly instDetail: Row | '';
  readonly toolTip: string;
  readonly isSuspended: boolean;
  readonly visibility: number;
  readonly typeOfStr: string;
  readonly dbid: unknown;
  readonly children: OrgNode[] = [];
  parent?: OrgNode;
  /** 1 while what is below it is hidden. */
  collapseFlag: 0 | 1 = 0;

  constructor(
    readonly id: number,
    { text, instDetail, toolTip = '', suspended, visibility, typeOfStr = 'EL', dbid }: OrgInput,
  ) {
    this.node = text ?? '';
    this.instDetail = typeof instDetail === 'object' && instDetail ? instDetail : '';
    this.toolTip = toolTip;
    this.isSuspended = ['Y', 'true'].includes(String(suspended));
    this.visibility = visibility === undefined || visibility === 'undefined' ? 2 : Number(visibility);
    this.typeOfStr = typeOfStr;
    this.dbid = dbid || -1;
  }

  get level(): number {
    return this.parent ? this.parent.level + 1 : 0;
  }

  get child(): number {
    return this.children.length;
  }

  /** The node and all that is below it, level by level. */
  get family(): OrgNode[] {
    const found: OrgNode[] = [this];
    for (const each of found) found.push(...each.children);
    return found;
  }
}

let charts = 0;
/** No two charts of a page have a number in common: the elements' IDs are made of them. */
const idsOfChart = 100_000;

/** The number that an element's ID ends with: "arrow45" stands for node 45. */
export const getNumericId = (id: string | number): number | '' => {
  const [digits] = /\d+$/.exec(String(id)) ?? [];
  return digits ? Number(digits) : '';
};

export type Refusal = 'recursive attaching not possible' | 'can not be attached to the same structure' | 'attachment not possible';

/** Structures that are looked at and changed. A refused change changes nothing. */
export class OrgTree {
  readonly roots: OrgNode[] = [];
  private nextId = ++charts * idsOfChart;

  constructor(inputs: readonly OrgInput[] = []) {
    for (const input of inputs) this.add(input);
  }

  get all(): OrgNode[] {
    return this.roots.flatMap(({ family }) => family);
  }

  find(id: string | number): OrgNode | undefined {
    const wanted = getNumericId(id);
    return this.all.find((each) => each.id === wanted);
  }

  /** The node and the one above it. */
  getCompleteNode(id: string | number): [OrgNode | undefined, OrgNode | undefined] {
    const found = this.find(id);
    return [found, found?.parent];
  }

  getNodesChildIds(id: string | number): number[] {
    const found = this.find(id);
    return found ? [found.id, ...found.children.map((child) => child.id)] : [];
  }

  /** What flows into the node from the one above. */
  getFlowDetail = (id: string | number): Row | '' => this.find(id)?.instDetail ?? '';

  locate = (text: string): OrgNode[] =>
    this.all.filter(({ node }) => node && Object.values(node).some((value) => String(value).includes(text)));

  add(input: OrgInput, parent?: OrgNode): OrgNode {
    const added = new OrgNode(this.nextId++, input);
    this.place(added, parent);
    for (const child of asList(input.children)) this.add(child, added);
    return added;
  }

  private place(node: OrgNode, parent?: OrgNode): void {
    node.parent = parent;
    (parent?.children ?? this.roots).push(node);
  }

  private take(node: OrgNode): void {
    const among = node.parent?.children ?? this.roots;
    among.splice(among.indexOf(node), 1);
  }

  /** The node, with all that is below it, becomes a structure of its own. */
  detach(node: OrgNode): void {
    if (!node.parent) return;
    this.take(node);
    this.place(node);
  }

  /** Puts a structure below a node of another one. */
  attach(root: OrgNode, target: OrgNode): Refusal | undefined {
    if (root === target) return 'recursive attaching not possible';
    if (root.parent) return 'attachment not possible';
    if (root.family.includes(target)) return 'can not be attached to the same structure';
    this.take(root);
    this.place(root, target);
    return undefined;
  }

  /** Deletes the node with all that is below it. */
  delete(node: OrgNode): void {
    this.take(node);
  }
}
