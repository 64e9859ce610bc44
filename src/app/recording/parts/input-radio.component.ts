/*
 * Puts a topic icon in front of a radio row and passes text, value and position on to that row.
 * The type selects only the icon and its spoken label; what the row stands for when chosen is its
 * value.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { IconComponent } from '../../ui/icon/icon.component';
import { RadioRowComponent } from './radio-row.component';

/**
 * Partial makes the lookup possibly undefined for the compiler, so the template has to handle an
 * unknown type.
 */
const TOPICS: Partial<Record<string, { icon: string; alt: string }>> = {
  '1': { icon: 'airplane-tilt-duotone', alt: 'Reise-Dokumente' },
  '2': { icon: 'first-aid-kit-duotone', alt: 'sonstige Dokumente' },
};

/** One of the topics that an invoice can have. */
@Component({
  selector: 'app-input-radio',
  imports: [IconComponent, RadioRowComponent],
  template: `
    <app-radio-row [text]="text()" [value]="value()" [isLast]="isLast()">
      <span class="topic" role="img" [attr.aria-label]="topic()?.alt ?? 'alle'">
        @if (topic(); as topic) {
          <app-icon [name]="topic.icon" [size]="32" />
        }
      </span>
    </app-radio-row>
  `,
  styles: `
    .topic {
      display: flex;
      flex: none;
      width: 32px;
      height: 32px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InputRadioComponent {
  static readonly COMPONENT_NAME = 'InputRadioComponent';

  /** "1" travel, "2" other */
  readonly type = input('');
  /** Mark-up. */
  readonly text = input('');
  readonly value = input('');
  readonly isLast = input(false, { transform: booleanAttribute });

  /**
   * Type "1" gives the airplane and "Reise-Dokumente". An unlisted type such as "3" gives
   * undefined: the 32 px space stays empty and is read out as "alle".
   */
  protected readonly topic = computed(() => TOPICS[this.type()]);
}
