import { TextKey } from '../../core/texts/text-key';

export const MAX_PICTURE_COUNT_WARNING: number = 25;
export const MAX_PICTURE_COUNT_REACHED = 30;
export const MAX_SIZE_WARNING = 4_000_000;
export const MAX_SIZE_REACHED = 5_000_000;
export const MAX_SIZE_EXCEEDED = 6_000_000;
/** What users read of the limit. */
export const MAX_SIZE_REACHED_TEXT = '4,3 MB';

/** What notices on these limits are about. They do not hold any more when a page or the recording has gone. */
export const ABOUT_LIMITS = 'The limits of the recording';

export interface LimitNotice {
  textKey: TextKey;
  /** There is nothing more to add: the run of questions ends. */
  endsCapture: boolean;
}

/** The one notice that matters most, if any. */
export function getLimitNotice(size: number, pages: number): LimitNotice | undefined {
  const notices: [isDue: boolean, textKey: TextKey, endsCapture: boolean][] = [
    [size >= MAX_SIZE_EXCEEDED, 'errorMaxSizePerSubmissionExceeded', false],
    [pages > MAX_PICTURE_COUNT_REACHED, 'errorMaxPagesPerSubmissionExceeded', true],
    [size >= MAX_SIZE_REACHED, 'errorMaxSizePerSubmissionReached', true],
    [pages >= MAX_PICTURE_COUNT_REACHED, 'errorMaxPagesPerSubmissionReached', true],
    [pages === MAX_PICTURE_COUNT_WARNING, 'hintOnly5PagesLeft', false],
    [size >= MAX_SIZE_WARNING, 'hintOnly50PercentLeft', false],
  ];
  const due = notices.find(([isDue]) => isDue);
  return due && { textKey: due[1], endsCapture: due[2] };
}
