import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { ContentCard } from '../backend/content/content.model';
import { IconComponent } from '../ui/icon/icon.component';

/** The editors' icon for an article, fetched when its row comes into sight. A question mark stands in for one that is not there. */
@Component({
  selector: 'app-article-icon',
  imports: [IconComponent],
  template: `
    @if (address(); as address) {
      <img loading="lazy" width="32" height="32" [src]="address" [alt]="article().alt" (error)="broken.set(address)" />
    } @else {
      <app-icon name="question-mark" [size]="32" />
    }
  `,
  styles: `
    :host,
    img {
      display: block;
      flex: none;
    }
    img {
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ArticleIconComponent {
  readonly article = input.required<ContentCard>();
  protected readonly broken = signal('');
  protected readonly address = computed(() => (this.article().icon === this.broken() ? '' : this.article().icon));
}
