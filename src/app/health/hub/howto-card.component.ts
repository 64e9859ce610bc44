/*
 * Renders a titled, numbered list of steps, where the link type of a step decides what follows its
 * text: a phone anchor, a button or nothing. The browser follows the phone anchor by itself. A tap
 * on the button hands the step's position to the handler, which looks the step up again, reports
 * the tap and then opens the address outside the app.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../../ui/icon/icon.component';

export interface HowtoStep {
  text: string;
  linkText: string;
  /** A web address, or a number as it is dialled. */
  linkUrl: string;
  /** "tel" or "url"; with another word the step has no link. */
  linkType: string;
}

/** Explains in numbered steps how something is done. */
@Component({
  selector: 'app-howto-card',
  imports: [IconComponent, UnbrokenPipe],
  template: `
    <div class="head">
      <app-icon role="img" aria-label="Glühbirne" name="lightbulb-duotone" [size]="32" />
      <h2 class="globalFontMedium_17" [innerHTML]="title()"></h2>
    </div>
    <ol class="globalFontRegular_17">
      @for (step of textList(); track $index) {
        <li>
          <div [innerHTML]="step.text"></div>
          @if (step.linkType === 'tel') {
            <a [href]="'tel:' + step.linkUrl" [innerHTML]="step.linkText | unbroken"></a>
          } @else if (step.linkType === 'url') {
            <button type="button" [innerHTML]="step.linkText" (click)="linkClicked($index)"></button>
          }
        </li>
      }
    </ol>
  `,
  styleUrl: './howto-card.component.css',
  host: { '[class.indented]': 'indented()', '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HowtoCardComponent {
  static readonly COMPONENT_NAME = 'HowtoCardComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly urlOpener = inject(UrlOpenerService);

  readonly indented = input(false, { transform: booleanAttribute });
  readonly title = input('');
  readonly textList = input<readonly HowtoStep[]>([]);

  protected linkClicked(index: number): void {
    const step = this.textList()[index];
    // An index past the end of the list gives undefined, and then nothing is reported or opened.
    if (step?.linkType === 'url') {
      // Positions count from 0 and include steps without a link, so a tap in the second step is
      // reported as HowtoCardComponent.Exit1, and a step inserted before it would change that to
      // Exit2.
      this.webtrekk.trackAction(`${HowtoCardComponent.COMPONENT_NAME}.Exit${index}`);
      void this.urlOpener.openInExternalBrowser(step.linkUrl);
    }
  }
}
