/*
 * Builds a box from its inputs: an optional icon column, an optional title and a text. The type
 * picks the icon through a lookup table, the tenant and a flag together decide on the border, and
 * the layout flags pass unchanged to the row container, which makes the spacing. The component
 * emits nothing and holds no state that changes by itself.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { IconComponent } from '../icon/icon.component';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

/**
 * "noIcon" is left out on purpose of the lookup: the template drops the whole column for it before
 * the icon matters.
 */
const ICONS: Record<string, string | undefined> = { normal: 'info', attention: 'attention', attentionSmall: 'warning-circle' };

/** A box with a note, a warning or an explanation. */
@Component({
  selector: 'app-info-box',
  imports: [FormInputRowContainerComponent, IconComponent],
  template: `
    <app-form-input-row-container inInfoBox [indented]="indented()" [spaceAbove]="spaceAbove()" [spaceBelow]="spaceBelow()">
      <div class="box" [class.white]="onDarkGround()" [class.framed]="hasBorder() || isOstrela">
        @if (type() !== 'noIcon') {
          <div class="icon">
            @if (icon(); as icon) {
              <app-icon [name]="icon" />
            }
          </div>
        }
        <div class="text">
          @if (title()) {
            <p class="globalFontRegular_17 title" [innerHTML]="title()"></p>
          }
          @if (textIsUL()) {
            <ul class="globalFontRegular_14" [innerHTML]="text()"></ul>
          } @else {
            <div class="globalFontRegular_14" [innerHTML]="text()"></div>
          }
        </div>
      </div>
    </app-form-input-row-container>
  `,
  styles: `
    .box {
      display: flex;
      width: 100%;
      border-radius: var(--app-radius);
      background: var(--app-surface-info);
    }
    .white {
      background: var(--app-surface);
    }
    .framed {
      border: 1px solid var(--app-border);
    }
    .icon {
      flex: none;
      width: 36px;
      padding: 16px 0 16px 12px;
    }
    .text {
      flex: 1;
      min-width: 0;
      padding: 16px;
      color: var(--app-text-lighter);
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .title {
      margin: 0 0 16px;
      color: var(--app-text-title);
    }
    ul {
      margin: 0;
      padding-inline-start: 1em;
    }
  `,
  host: { '[attr.title]': 'null' }, // which a browser would show as a hint
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoBoxComponent {
  /**
   * Read once at creation. For this tenant the frame is there even when hasBorder is false.
   */
  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';

  /**
   * Bound as HTML, so markup in it takes effect. Without a title the paragraph and its margin are
   * left out.
   */
  readonly title = input<string>();
  /**
   * With textIsUL this must be li elements, as the template supplies the ul around them.
   */
  readonly text = input<string>();
  /** "normal", "attention", "attentionSmall" or "noIcon"; another word leaves the place of the icon empty. */
  readonly type = input('normal');
  /** The text is the items of a list. */
  readonly textIsUL = input(false, { transform: booleanAttribute });
  /**
   * A bare attribute counts as true, because booleanAttribute turns the empty string into true and
   * the string "false" into false.
   */
  readonly hasBorder = input(false, { transform: booleanAttribute });
  readonly onDarkGround = input(false, { transform: booleanAttribute });
  /**
   * True by default, unlike in the row container, so a page must write [indented]="false" to lose
   * the side padding.
   */
  readonly indented = input(true, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  protected readonly icon = computed(() => ICONS[this.type()]);
}
