import { html, nothing, render, type TemplateResult } from 'lit';
import type { Row } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { keepTogether } from '../../forms/formats';
import { icon } from '../icons';
import { OrgTree, type OrgInput, type OrgNode } from '../../views/org-tree';
import './org-chart.css';

export interface OrgChartConfig {
  inputs: readonly OrgInput[];
  /** What stands in a node's box: its name, and lines below it. */
  card(record: Row): readonly [title: string, ...lines: string[]];
  /** What stands at the line into a node. */
  flow(instruction: Row): string;
  /** What the line says under the mouse. */
  tip?(instruction: Row): string;
  /** Classes of a node's box, which tell kinds of nodes apart. */
  look?(node: OrgNode): string;
  onNode?(node: OrgNode, event: MouseEvent): void;
  onFlow?(node: OrgNode, event: MouseEvent): void;
  /** The right mouse button, or the menu key. */
  onMenu?(node: OrgNode, event: MouseEvent): void;
}

/**
 * Structures as boxes, joined by what flows between them. A node's number is its box's ID, "arrow" and the number that of the line into it.
 */
export class OrgChart {
  readonly element = Object.assign(document.createElement('div'), { className: 'org-room' });
  readonly tree: OrgTree;

  constructor(private readonly config: OrgChartConfig) {
    this.tree = new OrgTree(config.inputs);
    this.draw();
  }

  /** To be called after each change of the tree. */
  draw(): void {
    render(
      html`<ul class="org-chart">
        ${this.tree.roots.map((root) => this.node(root))}
      </ul>`,
      this.element,
    );
  }

  private node(node: OrgNode): TemplateResult {
    const { id, instDetail, toolTip, isSuspended, children, collapseFlag } = node;
    const { card, flow, tip, look, onNode, onFlow, onMenu } = this.config;
    const [title = '', ...lines] = node.node && node.visibility ? card(node.node) : [];
    const toggle = () => {
      node.collapseFlag = collapseFlag ? 0 : 1;
      this.draw();
    };
    return html` <li class=${isSuspended ? 'muted' : ''}>
      <div>
        ${
          instDetail
            ? html`<button
                type="button"
                class="flow"
                id="arrow${id}"
                title=${tip?.(instDetail) || nothing}
                @click=${(event: MouseEvent) => onFlow?.(node, event)}
              >
                ${keepTogether(flow(instDetail))}
              </button>`
            : ''
        }
        <button
          type="button"
          class="box ${look?.(node) ?? ''}"
          id=${id}
          title=${toolTip || nothing}
          @click=${(event: MouseEvent) => onNode?.(node, event)}
          @contextmenu=${(event: MouseEvent) => onMenu?.(node, event)}
        >
          <bdi>${keepTogether(title)}</bdi>${lines.map((line) => html`<small><bdi>${keepTogether(line)}</bdi></small>`)}
        </button>
        ${
          children.length
            ? html` <button
                type="button"
                class="fold"
                aria-expanded=${String(!collapseFlag)}
                aria-label="${frameworkText(collapseFlag ? 'LBL_TOOL_EXPAND' : 'LBL_TOOL_COLLAPSE')}: ${title}"
                @click=${toggle}
              >
                ${icon(collapseFlag ? 'plus' : 'minus')}
              </button>`
            : ''
        }
      </div>
      ${
        children.length && !collapseFlag
          ? html`<ul>
              ${children.map((child) => this.node(child))}
            </ul>`
          : ''
      }
    </li>`;
  }
}
