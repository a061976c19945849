/*
 * Draws a view's records as nested lists that open and close. `Tree` holds the nodes and calls
 * `draw` back on changes; `draw` renders everything from the root, with `node` and `inside`
 * calling each other down through the open nodes. Opening a node leads to `Tree`, while choosing
 * one is only marked here and then raised as an event. Importing the module registers the class
 * for the TREE component type.
 */
import { html, nothing, render, type TemplateResult } from 'lit';
import type { Params, View, ViewConfig } from '../../../binding';
import { frameworkText, getTextFromBundle } from '../../../core/bundles';
import { PLCR } from '../../../core/component-registry';
import { icon } from '../../../elements/icons';
import { failed, nothingHere, waiting } from '../../../elements/states';
import { ListSource } from '../../../views/list-data';
import { VWEC } from '../../../views/multi-view';
import { isLeaf, Tree, type TreeNode } from '../../../views/tree';
import './tree.css';

/** Nested lists. What a click on one of their nodes does is the widget's own affair. */
class TreeView implements View {
  readonly keepsPlace = true;
  private readonly source: ListSource;
  private readonly tree: Tree;
  private readonly hasRoot: boolean;
  private chosenId = '';

  constructor(private readonly config: ViewConfig) {
    const {
      md: { FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' },
      appEvents,
    } = config;
    this.source = new ListSource(config);
    // An empty `rootText` means that the root's children stand at the top without a root line. If
    // it is undefined, there is a root, named after the view.
    this.hasRoot = appEvents.rootText !== '';
    this.tree = new Tree(this.source, appEvents.rootText ?? getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM), () => this.draw());
    // Only after `this.tree` and `hasRoot` are set, because `draw` reads both.
    void this.tree.open(this.tree.root);
  }

  isDataAvailable = (): boolean => this.tree.hasData;
  destroy(): void {}

  reloadData(extra?: Params): void {
    // Written into the source's own parameters, so they remain there after this reload.
    // REFRESH_DATA comes last and can't be overridden by `extra`.
    Object.assign(this.source.extraParams, extra, { REFRESH_DATA: 'Y' });
    void this.tree.reload();
  }

  private draw(): void {
    const { root } = this.tree;
    const content = this.hasRoot
      ? html`<ul>
          ${this.node(root)}
        </ul>`
      : this.inside(root);
    render(html`<div class="tree">${content}</div>`, this.config.appendTO);
  }

  private inside(node: TreeNode): TemplateResult {
    // Failure is checked first: a node that failed to load may have no children either, and would
    // otherwise look as if it were still waiting. The retry opens the same node again.
    if (node.hasFailed) return failed(() => void this.tree.open(node));
    // Missing children mean not loaded yet; an empty list means loaded, with nothing in it.
    if (!node.children) return waiting(1);
    if (!node.children.length) return nothingHere();
    return html`<ul>
      ${node.children.map((child) => this.node(child))}
    </ul>`;
  }

  private node(node: TreeNode): TemplateResult {
    const { record, isOpen } = node;
    // A record without a text is shown by its ID.
    const { id, text = id } = record;
    const toggle = () => (isOpen ? this.tree.close(node) : void this.tree.open(node));
    // A leaf gets an empty element in place of the toggle. Children are drawn only while the node
    // is open.
    return html` <li>
      <span>
        ${
          isLeaf(record)
            ? html`<i></i>`
            : html` <button
                type="button"
                class="toggle"
                aria-expanded=${String(isOpen)}
                aria-label="${frameworkText(isOpen ? 'LBL_TOOL_COLLAPSE' : 'LBL_TOOL_EXPAND')}: ${text}"
                @click=${toggle}
              >
                ${icon('next')}
              </button>`
        }
        <button
          type="button"
          class="node"
          data-id=${id}
          aria-current=${id === this.chosenId ? 'true' : nothing}
          @click=${() => this.choose(node)}
          @contextmenu=${(event: MouseEvent) => this.tell(VWEC.TREE_CONTEXT_CLICK, id, node.record, this.tree.hasData, event)}
        >
          ${text}
        </button>
      </span>
      ${isOpen ? this.inside(node) : ''}
    </li>`;
  }

  private choose({ record }: TreeNode): void {
    this.chosenId = record.id;
    // Drawn before the event is raised, so the mark is in place when listeners run.
    this.draw();
    // A click passes ID, structure group (or an empty string) and record; the context menu event
    // has a different order: ID, record, whether there is data, and the mouse event.
    this.tell(VWEC.TREE_CLICK, record.id, record.STRUCTURE_GROUP_ID ?? '', record);
  }

  private tell(event: string, ...about: unknown[]): void {
    this.config.appEvents.getMVObj().raiseEvent(event, ...about);
  }
}

PLCR.registerCmp({ COMP_TYPE: 'TREE' }, TreeView);
