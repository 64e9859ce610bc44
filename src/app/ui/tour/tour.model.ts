import { TextKeyIn } from '../../core/texts/text-key';

type StepExplainedBy<Key> = Key extends `${infer Step}Text` ? Step : never;

/** Every step of the guided tour has its text in the text table. */
export type TourStepName = StepExplainedBy<TextKeyIn<'howTo'>>;

/** Where the bubble stands: beside the explained element, or in the centre of the window. */
export type TourPosition = 'top' | 'bottom' | 'left' | 'right' | 'center';

/** What a step explains. Title and text are mark-up. */
export interface TourAnchor {
  readonly element: HTMLElement;
  appTourStep(): TourStepName;
  tourPosition(): TourPosition;
  title(): string;
  text(): string;
}
