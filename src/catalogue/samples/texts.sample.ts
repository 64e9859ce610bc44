/*
 * Gathers buttons, info elements, text blocks and pictures in one component whose template lies in
 * a separate HTML file. The state is small: a short list of recent actions and the name of the
 * info that is open. The handlers change these two signals, and the signals are what brings the
 * template up to date under OnPush. Choosing a selection item also marks it through a helper
 * outside the component and then ends up in the same list.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ButtonRowContainerComponent } from '../../app/ui/buttons/button-row-container.component';
import { LinkComponent } from '../../app/ui/buttons/link.component';
import { NoLineLinkButtonComponent } from '../../app/ui/buttons/no-line-link-button.component';
import { PrimaryButtonComponent } from '../../app/ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { SelectionItemComponent } from '../../app/ui/buttons/selection-item.component';
import { TertiaryButtonComponent } from '../../app/ui/buttons/tertiary-button.component';
import { FeaturetoggleDisabledComponent } from '../../app/ui/feature-toggle/featuretoggle-disabled.component';
import { FeaturetoggleComponent } from '../../app/ui/feature-toggle/featuretoggle.component';
import { IconComponent } from '../../app/ui/icon/icon.component';
import { ImageNavigationItemComponent } from '../../app/ui/info/image-navigation-item.component';
import { InfoBoxComponent } from '../../app/ui/info/info-box.component';
import { InfoButtonComponent } from '../../app/ui/info/info-button.component';
import { InfoPopupComponent } from '../../app/ui/info/info-popup.component';
import { InfoTableLineComponent } from '../../app/ui/info/info-table-line.component';
import { TenantPictureComponent } from '../../app/ui/picture/tenant-picture.component';
import { markItemAsSelected } from '../../app/ui/side-menu/side-menu';
import { NewHeadlineComponent } from '../../app/ui/text-blocks/new-headline.component';
import { NewPagetitleComponent } from '../../app/ui/text-blocks/new-pagetitle.component';
import { NewSmallTextComponent } from '../../app/ui/text-blocks/new-small-text.component';
import { NewSubtitleComponent } from '../../app/ui/text-blocks/new-subtitle.component';
import { NewTextComponent } from '../../app/ui/text-blocks/new-text.component';

/**
 * The component is standalone, so each component that the HTML file uses has to be imported here;
 * otherwise its tag is unknown to the compiler.
 */
@Component({
  selector: 'app-texts-sample',
  imports: [
    ButtonRowContainerComponent,
    FeaturetoggleComponent,
    FeaturetoggleDisabledComponent,
    IconComponent,
    ImageNavigationItemComponent,
    InfoBoxComponent,
    InfoButtonComponent,
    InfoPopupComponent,
    InfoTableLineComponent,
    IonContent,
    LinkComponent,
    NewHeadlineComponent,
    NewPagetitleComponent,
    NewSmallTextComponent,
    NewSubtitleComponent,
    NewTextComponent,
    NoLineLinkButtonComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
    SelectionItemComponent,
    TenantPictureComponent,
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
    .illustration {
      width: 160px;
    }
    .line {
      display: flex;
      justify-content: space-between;
      padding: 10px 16px;
      background: var(--app-surface-alt);
    }
    .dark {
      padding: 1px 0;
      background: var(--app-surface-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextsSample {
  /**
   * Newest entry first, and at most three of them.
   */
  protected readonly clicks = signal<string[]>([]);

  /**
   * One name for all infos, not a flag for each, so no two of them can be open at once.
   */
  protected readonly openInfo = signal('');

  protected toggleInfo(name: string): void {
    // Works as a toggle. If 'a' is open, 'a' closes it, while 'b' replaces it in one step without
    // a separate close.
    this.openInfo.update(open => (open === name ? '' : name));
  }

  protected note(what: string): void {
    // Builds a new array, because a signal compares by reference and would not notice a change
    // made in place. From ['c', 'b', 'a'] the action 'd' leads to ['d', 'c', 'b'], and the oldest
    // drops out.
    this.clicks.update(clicks => [what, ...clicks].slice(0, 3));
  }

  protected choose(itemId: string): void {
    // The helper gets a selector, not the bare id, so the '#' is added here. itemId therefore has
    // to match the id of the item in the HTML file and must not carry a '#' itself.
    markItemAsSelected(`#${itemId}`);
    // The marking does not go through a signal of this class; this call is what makes the choice
    // visible in the list of recent actions.
    this.note(itemId);
  }
}
