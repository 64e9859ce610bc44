/** A list of the postbox, as far as a push message can lead into it. */
export interface PushTargetList<Entry extends object = object, View = unknown> {
  /** The entry, in the list as it is loaded at present. */
  find(id: string): Entry | undefined;
  /** Takes its time; what a page shows stays until then. */
  createView(entry: Entry): Promise<View>;
  /** Makes the view the one that the detail page shows, and forgets all made before: the message tells of a change. */
  showView(view: View): void;
}

/** What push messages need of the pages. The postbox supplies it. */
export abstract class PushTargets {
  abstract readonly submissions: PushTargetList;
  abstract readonly serviceRequests: PushTargetList<{ permissionId: string }>;
  /** The timeline shows the received documents when it is opened next. */
  abstract showInbox(): void;
  /** Not while the user is recording documents or has filled in something: nobody may take that away. */
  abstract mayLeavePage(): Promise<boolean>;
  /** Closes what lies above the page. The next one would open below it. */
  abstract closeOverlays(): Promise<void>;
}
