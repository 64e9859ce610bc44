import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { IonRadio } from '@ionic/angular/ion-radio';

/** A row of a question with a single answer. The page places the rows in its `ion-radio-group`, all at the same time. */
@Component({
  selector: 'app-radio-row',
  imports: [IonRadio],
  template: `
    <ion-radio justify="space-between" [value]="value()">
      <span class="answer"><ng-content /><span class="text globalFontRegular_17" [innerHTML]="text()"></span></span>
    </ion-radio>
  `,
  styleUrl: './radio-row.component.css',
  host: { '[class.last]': 'isLast()', '[class.inset]': 'insetLine()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RadioRowComponent {
  /** Mark-up. */
  readonly text = input('');
  readonly value = input('');
  /** The line below begins at the text, not at the picture. */
  readonly insetLine = input(false, { transform: booleanAttribute });
  /** Has no line but room below it. */
  readonly isLast = input(false, { transform: booleanAttribute });
}
