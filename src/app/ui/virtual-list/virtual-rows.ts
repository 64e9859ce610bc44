/** One item of a long list, with its place in it. Its header, if it has one, belongs to its height. */
export interface VirtualRow<Item, Header> {
  key: string;
  item: Item;
  index: number;
  header?: Header;
  /** Pixels from the top of the list. */
  top: number;
  height: number;
}

export interface RowRange {
  /** First row. */
  start: number;
  /** Behind the last row. */
  end: number;
}

/** How the rows of a list are told apart and measured, and where it draws headers. */
export interface RowLayout<Item, Header> {
  keyOf: (item: Item) => string;
  heightOf: (item: Item, index: number) => number;
  headerOf?: (item: Item, index: number, items: readonly Item[]) => Header | undefined;
  headerHeight: number;
}

export function layOutRows<Item, Header>(items: readonly Item[], layout: RowLayout<Item, Header>): VirtualRow<Item, Header>[] {
  let top = 0;
  return items.map((item, index) => {
    const header = layout.headerOf?.(item, index, items);
    const height = layout.heightOf(item, index) + (header === undefined ? 0 : layout.headerHeight);
    const row = { key: layout.keyOf(item), item, index, header, top, height };
    top += height;
    return row;
  });
}

/** The rows that lie between two heights, wholly or in part. */
export function rowsBetween(rows: readonly Pick<VirtualRow<unknown, unknown>, 'top' | 'height'>[], from: number, to: number): RowRange {
  const start = firstRow(rows, row => row.top + row.height > from);
  return {
    start,
    end: Math.max(
      start,
      firstRow(rows, row => row.top >= to),
    ),
  };
}

/** By halves: a list may have thousands of rows, and this is asked for each frame. */
function firstRow<Row>(rows: readonly Row[], isReached: (row: Row) => boolean): number {
  let [low, high] = [0, rows.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (isReached(rows[middle]!)) {
      high = middle;
    } else {
      low = middle + 1;
    }
  }
  return low;
}
