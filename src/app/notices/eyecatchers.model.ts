/** A notice that is shown over whatever page is open. Title and text are mark-up. */
export interface Eyecatcher {
  id: string;
  /** German date; kept, but not shown. */
  timestamp: string;
  title: string;
  text: string;
  /** Address of a picture; none when empty. */
  image: string;
  /** No button when empty. */
  closeButtonTitle: string;
  /** The user may hide it for good. */
  canHide: boolean;
  /** Closing it hides it for good, whatever the user chose. */
  hideAllways: boolean;
}

export interface EyecatcherClosedEvent {
  id: string;
  /** Closed with the button, not with the icon. */
  buttonClicked: boolean;
}

export interface EyecatchersStateModel {
  /** What waits to be shown, in the order in which it came. */
  eyecatchers: Eyecatcher[];
  /** Ids that the user has hidden for good; the hints below have been read when they stand here. */
  hiddenEyecatchers: string[];
  eyecatcherClosed?: EyecatcherClosedEvent;
}

/** Hints that are given until they have been read. */
export const idFirstTimeTakePictureInfoRead = 'idFirstTimeTakePictureInfoRead';
export const idFirstTimeDocumentMergeInfoRead = 'idFirstTimeDocumentMergeInfoRead';
export const idFirstTimeFiltersInfoRead = 'idFirstTimeFiltersInfoRead';
