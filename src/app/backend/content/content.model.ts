/** A picture as the content service delivers it; `title` says what it is for: "background", "icon", "poster" or other. */
export interface CmsNodePicture {
  name?: string;
  title?: string;
  alt?: string;
  data?: { uri?: string };
}

export interface CmsContentNode {
  id: string | number;
  name?: string;
  type: string;
  title?: string;
  teaserText?: string;
  /** HTML of an article; the title of a collection. */
  detailText?: string;
  segment?: string;
  /** "YYYY-MM-DD" */
  modificationDate?: string;
  pictures?: CmsNodePicture[];
  teasableItems?: CmsTeasableItem[];
}

/** One item of a collection. */
export type CmsTeasableItem = CmsContentNode;

interface CmsError {
  message: string;
  path?: unknown;
  extensions?: unknown;
}

export interface CmsArticleResponse {
  data?: { content?: { inetArticleByPath: CmsContentNode | null } };
  errors?: CmsError[];
}

export interface CmsCollectionResponse {
  data?: { content?: { inetCollectionByPath: CmsContentNode | null } };
  errors?: CmsError[];
}

export interface CmsPicture {
  name: string;
  title: string;
  alt: string;
  imageUrl: string;
}

/** What a content page shows of one article. */
export interface ContentCard {
  title: string;
  text: string;
  contentId: string;
  /** German date, "D. MMMM YYYY". */
  modificationDate?: string;
  /** True for cards made from real content, false for the fixed ones. */
  suppressable: boolean;
  backgroundImage: string;
  segment?: string;
  icon?: string;
  prefetchedIcon?: string;
  alt?: string;
  pictures?: CmsPicture[];
  additionalContentLink?: string;
  additionalContentLinkText?: string;
}

export interface ContentCardCollection {
  title: string;
  cards: ContentCard[];
}

/** A button that editors have put into a text. */
export interface CmsButtonMarker {
  hasButton: boolean;
  buttonText: string;
  /** A word that the page showing the text understands. */
  buttonDestination: string;
  textWithoutButtonMarker: string;
}
