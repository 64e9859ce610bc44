/**
 * Carries score changes and resets of the feedback form to FeedbackState, which handles both.
 */
export class SetNPSInFeedbackForm {
  static readonly type = '[FEEDBACK]: SetNPSInFeedbackForm';
  constructor(readonly value: number) {}
}
export class ResetFeedbackForm {
  static readonly type = '[FEEDBACK]: ResetFeedbackForm';
  constructor(readonly presetValue: number) {}
}
