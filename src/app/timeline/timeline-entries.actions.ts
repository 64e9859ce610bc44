/** The view in which the timeline opens next. */
export class SetPostboxInfoActionAtStartup {
  static readonly type = '[TIMELINE_ENTRIES]: SetPostboxInfoActionAtStartup';
  constructor(readonly action: string) {}
}

/** 0 is the top. */
export class SetScrollPosition {
  static readonly type = '[TIMELINE_ENTRIES]: SetScrollPosition';
  constructor(readonly scrollPosition: number) {}
}
/** The next change of the entries leaves the list where it is. */
export class SetDoNotRefreshVirtualScrollForNextTick {
  static readonly type = '[TIMELINE_ENTRIES]: SetDoNotRefreshVirtualScrollForNextTick';
}
