/*
 * Puts a picture of a person in front of a radio row and passes name, value and position on to
 * that row. The sex selects only the picture and its alternative text, both through one lookup.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { RadioRowComponent } from './radio-row.component';

const PICTURES: Partial<Record<string, { file: string; alt: string }>> = {
  '1': { file: 'man', alt: 'männlich' },
  '2': { file: 'woman', alt: 'weiblich' },
  x: { file: 'family', alt: 'alle' },
};

/** One of the persons for whom documents can be. */
@Component({
  selector: 'app-person-input-radio',
  imports: [RadioRowComponent],
  template: `
    <app-radio-row insetLine [text]="name()" [value]="value()" [isLast]="isLast()">
      <img
        width="32"
        height="32"
        [attr.src]="picture() && 'assets/pictures/people/' + picture()?.file + '.svg'"
        [alt]="picture()?.alt ?? 'alle'"
      />
    </app-radio-row>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonInputRadioComponent {
  static readonly COMPONENT_NAME = 'PersonInputRadioComponent';

  /** "1" male, "2" female, "x" several persons */
  readonly sex = input('');
  /** Mark-up. */
  readonly name = input('');
  /** Taken for the page's sake; it is not shown. */
  readonly dateOfBirth = input('');
  readonly value = input('');
  readonly isLast = input(false, { transform: booleanAttribute });

  /**
   * Sex "2" gives "assets/pictures/people/woman.svg" with the text "weiblich". An empty or
   * unlisted sex gives undefined, which removes the src attribute and leaves "alle" as the text.
   */
  protected readonly picture = computed(() => PICTURES[this.sex()]);
}
