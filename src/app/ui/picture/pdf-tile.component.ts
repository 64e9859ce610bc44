import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** Stands for a PDF that has no preview, and opens it. Its host says how large it is. */
@Component({
  selector: 'app-pdf-tile',
  imports: [IconComponent],
  template: `
    <button type="button" [attr.aria-label]="fileName() + ' ansehen'" (click)="onClickEvent.emit()">
      <app-icon name="file-pdf" [size]="48" />
      <span class="magnifier"><app-icon name="magnifying-glass-plus" [size]="20" /></span>
    </button>
  `,
  styleUrls: ['./magnifier.css', './pdf-tile.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PdfTileComponent {
  readonly fileName = input.required<string>();
  readonly onClickEvent = output<void>();
}
