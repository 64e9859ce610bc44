/** What a page that shows pictures at full size is opened with. */
export interface ImageSliderModalParams {
  /** One for each page, in their order. Empty where there is none yet. */
  images: string[];
  startIndex: number;
  numberOfSlides: number;
  hasDeleteOption?: boolean;
}

export interface PageToDelete {
  currentIndex: number;
}

/** The data come with the role "deletePage" alone. */
export interface ImageModalResult {
  role?: string;
  data?: PageToDelete;
}
