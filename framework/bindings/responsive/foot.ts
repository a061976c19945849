import type { Params } from '../../binding';
import { preferences, systemPreferences } from '../../core/preferences';
import { formatNumber } from '../../forms/formats';
import type { ViewMetadata } from '../../views/model';
import { pagesAround } from '../../views/pages';

/** What the users chose for themselves; 0 where they didn't. */
const ownNumber = (name: string): number => parseInt(String(preferences.getPreference(name)), 10) || 0;

/** How many rows a page has: the view's own number, or the bank's usual one, but never more than the user wants. */
export function rowsPerPage({ FLD_RECORDS_PER_PAGE: size }: ViewMetadata): number {
  const rows = parseInt(String(size), 10) || systemPreferences.getPageSizeForPagination();
  return Math.min(rows, ownNumber('DEFAULT_RECS_PER_PAGE') || rows);
}

export const pageCount = (total: number, perPage: number): number => Math.ceil(total / perPage);

interface Place {
  page: number;
  total: number;
  perPage: number;
  /** How many rows of the pages before stand on this one, too. */
  moved?: number;
  /** Of an even number of pages, one more stands before this page than behind it. */
  leansBack?: boolean;
}

/** What stands below rows that come page by page: which these are, where the view says how many there are, and the way to the others. */
export function footOf({ FLD_TOTAL_RESULT_IND: showsTotal }: ViewMetadata, { page, total, perPage, moved = 0, leansBack }: Place): Params {
  const pages = pageCount(total, perPage);
  const shown = {
    from: formatNumber((page - 1) * perPage + 1 - moved),
    to: formatNumber(Math.min(page * perPage, total)),
    total: formatNumber(total),
  };
  return {
    currentPage: page,
    previousPage: page - 1,
    nextPage: page + 1,
    totalPages: pages,
    pagination: pages > 1 ? pagesAround(page, pages, ownNumber('DEFAULT_PAGES_PER_PAGE') || 5, leansBack) : undefined,
    pagingRecords: showsTotal === 'Y' && total ? shown : undefined,
  };
}

/** The helper that tells a template which links lead nowhere, and where the user is. */
export const pagingHelper =
  (pages: () => number) =>
  (current: number, link: string | number): string => {
    if (link === 'previous') return current <= 1 ? 'disabled' : '';
    if (link === 'next') return current >= pages() ? 'disabled' : '';
    return link === current ? 'active' : '';
  };
