/*
 * Enters its element into the guided tour and takes it out again when the element goes. A bubble
 * gets its position, title and text from here.
 */
import { DestroyRef, Directive, ElementRef, computed, inject, input } from '@angular/core';
import { computedTextKey } from '../../core/texts/text-key';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { GuidedTourService } from './guided-tour.service';
import { TourAnchor, TourPosition, TourStepName } from './tour.model';

/** Makes an element a step of the guided tour: `<button appTourStep="menuStep">`. */
@Directive({ selector: '[appTourStep]' })
export class TourStepDirective implements TourAnchor {
  private readonly texts = inject(TextProviderService);

  readonly appTourStep = input.required<TourStepName>();
  readonly tourPosition = input<TourPosition>('bottom');
  /** Stands in for the step's own title in the text table. */
  readonly tourTitle = input<string>();

  readonly element: HTMLElement = inject(ElementRef).nativeElement;
  readonly title = computed(() => this.tourTitle() ?? this.textOf('Title'));
  readonly text = computed(() => this.textOf('Text'));

  constructor() {
    // The inputs are not set yet, and reading appTourStep here would throw. So the anchor itself
    // is handed over, to be asked later.
    const leave = inject(GuidedTourService).addAnchor(this);
    inject(DestroyRef).onDestroy(leave);
  }

  /**
   * Step "menuStep" and part "Text" give the name "menuStepText" within "howTo".
   */
  private textOf(part: 'Title' | 'Text'): string {
    return this.texts.getText(computedTextKey('howTo', this.appTourStep() + part)) ?? '';
  }
}
