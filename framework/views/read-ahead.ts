import type { ListPage } from './list-data';

/** A user who drags the scroll bar passes hundreds of pages, and wants only the last. */
const rest = () => new Promise((done) => setTimeout(done, 50));

/**
 * The pages of a long list, for a view that shows a part of it. Neighbours of a page are read before anybody asks for them, so that
 * scrolling meets no gaps; pages that have left the view again are never read.
 */
export class ReadAhead {
  private readonly asked = new Set<number>();
  /** Pages that are being read, or were read and not taken yet. */
  private readonly held = new Map<number, ListPage | Promise<ListPage>>();
  /** The bank's row counts while the list's first pages were read. */
  private readonly counts = new Set<number>();
  /** Takes each page as it comes, also when the bank's count has changed: the list isn't read anew. */
  takesAll = false;

  constructor(
    private readonly read: (page: number) => Promise<ListPage>,
    private readonly perPage: number,
    private readonly isWanted: (page: number) => boolean,
  ) {}

  /** A page that must be there before the list is shown. */
  async begin(page = 0): Promise<ListPage> {
    const found = await this.ask(page);
    if (found.counted !== undefined) this.counts.add(found.counted);
    return found;
  }

  /** Rows came in or went while the first pages were being read. */
  get isMixed(): boolean {
    return this.counts.size > 1;
  }

  /** Rows have come in or gone since the list began: with this page, one would stand there twice or be missing. */
  hasChanged = ({ counted }: ListPage): boolean => !this.takesAll && counted !== undefined && !this.counts.has(counted);

  /** The page: at once when it is here already, nothing when the view has moved on meanwhile. */
  take(page: number): ListPage | Promise<ListPage | undefined> {
    const answer = this.held.get(page) ?? rest().then(() => (this.isWanted(page) ? this.ask(page) : undefined));
    void this.goOn(page, answer);
    return answer;
  }

  private async goOn(page: number, answer: ListPage | Promise<ListPage | undefined>): Promise<void> {
    try {
      const total = (await answer)?.total ?? 0;
      this.held.delete(page);
      // A neighbour that fails is asked for again when the user gets there.
      for (const next of [page + 1, page - 1]) {
        if (next >= 0 && next * this.perPage < total && !this.asked.has(next)) this.ask(next).catch(() => {});
      }
    } catch {
      // The caller of `take` tells the user.
    }
  }

  private async ask(page: number): Promise<ListPage> {
    this.asked.add(page);
    try {
      const answer = this.read(page);
      this.held.set(page, answer);
      const found = await answer;
      this.held.set(page, found);
      return found;
    } catch (error) {
      this.asked.delete(page);
      this.held.delete(page);
      throw error;
    }
  }
}
