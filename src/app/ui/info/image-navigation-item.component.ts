import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { plainText } from '../../core/texts/markup';
import { IconComponent } from '../icon/icon.component';

/**
 * An entry with a picture that leads on: "CardNavigation" by a click anywhere on it, "LinkNavigation" by its link alone,
 * another word not at all.
 */
@Component({
  selector: 'app-image-navigation-item',
  imports: [IconComponent],
  templateUrl: './image-navigation-item.component.html',
  styleUrl: './image-navigation-item.component.css',
  host: {
    '[class.card]': 'isCard()',
    '[attr.title]': 'null', // which a browser would show as a hint
    '(click)': 'isCard() && handleClick.emit()',
    // So that the link of one entry can be told from that of another
    '[attr.role]': 'isCard() ? null : "group"',
    '[attr.aria-label]': 'isCard() ? null : name()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageNavigationItemComponent {
  readonly type = input('CardNavigation');
  readonly title = input('');
  readonly text = input('');
  readonly badge = input('');
  readonly linkText = input('');
  readonly handleClick = output<void>();
  protected readonly name = computed(() => plainText(this.title()));
  protected readonly isCard = computed(() => this.type() === 'CardNavigation');
}
