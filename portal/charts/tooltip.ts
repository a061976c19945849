const id = 'ToolTip';

/** A word beside the pointer, as plain text: it may quote anybody. */
export function showToolTip({ pageX, pageY }: Pick<MouseEvent, 'pageX' | 'pageY'>, text: string): void {
  const tip = document.getElementById(id) ?? Object.assign(document.createElement('div'), { id, className: 'ToolTipTD' });
  tip.textContent = text;
  document.body.append(tip);
  // Near the edge it stands on the pointer's other side.
  const isNearEdge = pageX + 15 + tip.offsetWidth > document.documentElement.clientWidth + scrollX;
  Object.assign(tip.style, { left: `${isNearEdge ? Math.max(0, pageX - 15 - tip.offsetWidth) : pageX + 15}px`, top: `${pageY}px` });
}

export const hideToolTip = (): void => document.getElementById(id)?.remove();
