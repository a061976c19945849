import type { Row } from '../binding';
import type { ListSource } from './list-data';

/** What the bank tells about a node, beside what only its widget knows. */
export interface TreeRecord extends Row {
  id: string;
  text?: string;
  /** "true" when nothing is in it. */
  leaf?: boolean | string;
  STRUCTURE_GROUP_ID?: string;
}

/** The bank writes `leaf` as a text, too. */
export const isLeaf = ({ leaf }: Row): boolean => String(leaf) === 'true';

export interface TreeNode {
  readonly record: TreeRecord;
  isOpen: boolean;
  /** Read when the node is opened for the first time. */
  children?: TreeNode[];
  hasFailed?: boolean;
}

const nodeOf = (record: TreeRecord): TreeNode => ({ record, isOpen: false });

async function childrenOf(source: ListSource, { id }: TreeRecord): Promise<TreeNode[]> {
  const rows: Row[] = [];
  let total = 1;
  while (rows.length < total) {
    const page = await source.page(rows.length, { node: id });
    if (!page.rows.length) break;
    rows.push(...page.rows);
    ({ total } = page);
  }
  return (rows as TreeRecord[]).map(nodeOf);
}

/** A hierarchy that is read from the bank as far as the user opens it. */
export class Tree {
  root: TreeNode;

  constructor(
    private readonly source: ListSource,
    rootText: string,
    private readonly changed: () => void,
  ) {
    this.root = nodeOf({ id: 'root', text: rootText });
  }

  get hasData(): boolean {
    return Boolean(this.root.children?.length);
  }

  async open(node: TreeNode): Promise<void> {
    node.isOpen = true;
    node.hasFailed = false;
    this.changed();
    if (node.children) return;
    try {
      node.children = await childrenOf(this.source, node.record);
    } catch {
      node.hasFailed = true;
    }
    this.changed();
  }

  close(node: TreeNode): void {
    node.isOpen = false;
    this.changed();
  }

  /** Reads the tree anew. What was open is open again. */
  async reload(): Promise<void> {
    const before = this.root;
    this.root = nodeOf(before.record);
    await this.open(this.root);
    await this.reopen(this.root, before);
  }

  private async reopen(node: TreeNode, before: TreeNode): Promise<void> {
    const opened = new Map((before.children ?? []).filter(({ isOpen }) => isOpen).map((child) => [child.record.id, child]));
    await Promise.all(
      (node.children ?? [])
        .filter(({ record }) => opened.has(record.id))
        .map(async (child) => {
          await this.open(child);
          await this.reopen(child, opened.get(child.record.id)!);
        }),
    );
  }
}
