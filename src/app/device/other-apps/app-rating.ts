/** What a store tells of its user's answer. Real ones tell nothing. */
export type RatingAnswer = 'positive' | 'negative' | undefined;

/** The store's own dialog for rating the app. The store decides whether it really shows. */
export abstract class AppRating {
  abstract isAvailable(): boolean;
  abstract requestReview(): Promise<RatingAnswer>;
}
