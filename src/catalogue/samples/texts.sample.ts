import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { ButtonRowContainerComponent } from '../../app/ui/buttons/button-row-container.component';
import { LinkComponent } from '../../app/ui/buttons/link.component';
import { NoLineLinkButtonComponent } from '../../app/ui/buttons/no-line-link-button.component';
import { PrimaryButtonComponent } from '../../app/ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { SelectionItemComponent } from '../../app/ui/buttons/selection-item.component';
import { TertiaryButtonComponent } from '../../app/ui/buttons/tertiary-button.component';
import { IconComponent } from '../../app/ui/icon/icon.component';
import { markItemAsSelected } from '../../app/ui/side-menu/side-menu';

@Component({
  selector: 'app-texts-sample',
  imports: [
    ButtonRowContainerComponent,
    IconComponent,
    IonContent,
    LinkComponent,
    NoLineLinkButtonComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
    SelectionItemComponent,
    TertiaryButtonComponent,
  ],
  templateUrl: './texts.sample.html',
  styles: `
    h2 {
      margin: 32px 16px 12px;
      color: var(--app-text-lighter);
      font-size: 14px;
    }
    .photo {
      padding: 16px 0;
      background: var(--app-info);
    }
    .indented {
      padding-inline: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextsSample {
  protected readonly clicks = signal<string[]>([]);

  protected note(what: string): void {
    this.clicks.update(clicks => [what, ...clicks].slice(0, 3));
  }

  protected choose(itemId: string): void {
    markItemAsSelected(`#${itemId}`);
    this.note(itemId);
  }
}
