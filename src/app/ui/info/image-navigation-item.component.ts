import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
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
  protected readonly isCard = computed(() => this.type() === 'CardNavigation');
}
