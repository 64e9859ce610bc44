/*
 * Draws one message as a box whose look is chosen by class names from the parent, and reports a
 * tap anywhere on it without acting on it. The text passes through the unbroken pipe and is bound
 * as inner HTML, so Angular's sanitiser filters it on the way into the page.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';

/** A text of the page in a box: "validation-box" with "validation-text" for what is to be done, "hint-box" with "hint-text" for the rest. */
@Component({
  selector: 'app-page-message',
  imports: [UnbrokenPipe],
  template: `
    <div class="box" [class]="[boxClass(), extraClass()]">
      <div class="globalFontMedium_17" [class]="textClass()" [innerHTML]="text() | unbroken"></div>
    </div>
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
    }
    .box {
      padding: 12px var(--app-space-8);
      border-radius: var(--app-radius-small);
      overflow-wrap: anywhere;
    }
    .validation-box {
      background: var(--app-error-tint);
    }
    .validation-text {
      color: var(--app-error);
    }
    .hint-box {
      background: var(--app-info-tint);
    }
    .hint-text {
      color: var(--app-text);
    }
    @media (width >= 768px) {
      .box {
        max-width: var(--app-width-frame);
        margin-inline: auto;
      }
    }
  `,
  host: { '(click)': 'onMessageClicked()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageMessageComponent {
  static readonly COMPONENT_NAME = 'PageMessageComponent';

  /** Mark-up. */
  readonly text = input('');
  /**
   * Box and text class are set independently: a parent that wants the hint look has to pass both,
   * or the error tint ends up behind ordinary text.
   */
  readonly boxClass = input('validation-box');
  readonly textClass = input('validation-text');
  readonly extraClass = input('');
  readonly onClickEvent = output<void>();

  protected onMessageClicked(): void {
    this.onClickEvent.emit();
  }
}
