/** Items side by side, in rows of so many columns. A narrow screen shows them one below the other. */
export class TableFormLayout {
  readonly element = document.createElement('table');
  currentColumn = 0;
  private row?: HTMLTableRowElement;

  constructor(private readonly totalColumns: number) {
    this.element.className = 'form-table';
    this.element.role = 'presentation';
  }

  renderItem(element: HTMLElement): void {
    if (!this.row || this.currentColumn % this.totalColumns === 0) this.row = this.element.insertRow();
    this.row.insertCell().append(element);
    this.currentColumn++;
  }
}

/** How further elements come into the holder: in that many columns, or simply one below the other. */
export function arrangeIn(holder: HTMLElement, totalColumns: number): (element: HTMLElement) => void {
  if (!(totalColumns > 1)) return (element) => holder.append(element);
  const layout = new TableFormLayout(totalColumns);
  holder.append(layout.element);
  return (element) => layout.renderItem(element);
}
