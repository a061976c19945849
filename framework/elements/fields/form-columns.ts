/** How further elements come into the holder: in that many columns, or simply one below the other. A narrow screen has one column. */
export function arrangeIn(holder: HTMLElement, totalColumns: number): (element: HTMLElement) => void {
  if (!(totalColumns > 1)) return (element) => holder.append(element);
  const columns = document.createElement('div');
  columns.className = 'form-columns';
  columns.style.setProperty('--columns', String(totalColumns));
  holder.append(columns);
  return (element) => columns.append(element);
}
