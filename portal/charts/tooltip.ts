const id = 'ToolTip';

/** Shows a text beside the pointer. It is plain text, as its words may come from anybody. */
export function showToolTip({ pageX, pageY }: Pick<MouseEvent, 'pageX' | 'pageY'>, text: string): void {
  const tip = document.getElementById(id) ?? Object.assign(document.createElement('div'), { id, className: 'ToolTipTD' });
  tip.textContent = text;
  document.body.append(tip);
  // Near the edge it shows on the other side of the pointer.
  const isNearEdge = pageX + 15 + tip.offsetWidth > document.documentElement.clientWidth + scrollX;
  Object.assign(tip.style, { left: `${isNearEdge ? Math.max(0, pageX - 15 - tip.offsetWidth) : pageX + 15}px`, top: `${pageY}px` });
}

export const hideToolTip = (): void => document.getElementById(id)?.remove();
