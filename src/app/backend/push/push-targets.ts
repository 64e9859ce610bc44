/** A list of the postbox, as far as a push message can lead into it. */
export interface PushTargetList<Entry extends object = object, View = unknown> {
  /** The entry, in the list as it is loaded at present. */
  find(id: string): Entry | undefined;
  /** Forgets the views made so far: the message says that something has changed. */
  clearViews(): void;
  createView(entry: Entry): Promise<View>;
  /** Makes the view the one that the detail page shows. */
  addView(view: View): void;
}

/** What push messages need of the postbox. Until the timeline supplies it, a tapped message leads home. */
export abstract class PushTargets {
  abstract readonly submissions: PushTargetList;
  abstract readonly serviceRequests: PushTargetList<{ permissionId: string }>;
  /** The timeline shows the received documents when it is opened next. */
  abstract showInbox(): void;
}
