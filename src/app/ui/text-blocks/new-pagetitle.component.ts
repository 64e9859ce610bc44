import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

/** The title of a page, with room for an illustration above it. It takes the focus when the page opens. */
@Component({
  selector: 'app-new-pagetitle',
  imports: [FormInputRowContainerComponent, IconComponent],
  template: `
    <app-form-input-row-container [indented]="indented()" [spaceBelow]="spaceBelow()">
      @if (hasIllustration()) {
        <div class="illustration" [class.stretched]="stretchToContainer()"><ng-content /></div>
      }
      <div class="line" [class.small]="smallTitle()" [class.stretched]="stretchToContainer()">
        @if (text()) {
          <h1 [class]="smallTitle() ? 'globalFontBold_18' : 'globalFontRegular_26'" [innerHTML]="text()"></h1>
        }
        @if (hasInfo()) {
          <button type="button" aria-label="Mehr erfahren" (click)="onInfoClicked.emit()">
            <app-icon name="info" />
          </button>
        }
      </div>
    </app-form-input-row-container>
  `,
  styles: `
    .illustration {
      display: flex;
      justify-content: center;
      padding: var(--app-space-24) 0 var(--app-space-8);
    }
    .line {
      display: flex;
      justify-content: center;
      text-align: center;
    }
    .line.small {
      justify-content: flex-start;
      text-align: start;
    }
    h1 {
      margin: 0;
      color: var(--app-text-title);
      text-wrap: balance;
    }
    button {
      position: relative;
      flex: none;
      width: 24px;
      height: 24px;
      margin: 4px 0 0 var(--app-space-16);
      padding: 0;
      border: 0;
      background: none;
      color: var(--app-text-lighter);
      cursor: pointer;
    }
    .small button {
      margin-top: 6px;
    }
    button::after {
      position: absolute;
      inset: -10px;
      content: '';
    }
    @media (min-width: 768px) {
      .illustration,
      .line {
        width: 100%;
      }
      .illustration:not(.stretched),
      .line:not(.stretched) {
        max-width: var(--app-width-component);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPagetitleComponent {
  readonly text = input('');
  readonly hasInfo = input(false, { transform: booleanAttribute });
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  readonly smallTitle = input(false, { transform: booleanAttribute });
  readonly stretchToContainer = input(false, { transform: booleanAttribute });
  readonly hasIllustration = input(false, { transform: booleanAttribute });
  readonly onInfoClicked = output<void>();
}
