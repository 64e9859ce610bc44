/*
 * Draws a title between an optional back button and a close button, and leaves what follows a
 * click to the host page. Each click is logged and then passed on through an output; nothing here
 * navigates or closes by itself.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import { IconComponent } from '../icon/icon.component';
import { BackButtonType } from './back-button-type';

/** The light header of modal pages. On the help page it lies on a card, which slides over a coloured bar. */
@Component({
  selector: 'app-closable-header',
  imports: [IconComponent],
  template: `
    <header [class.help]="helpStyle()">
      <div class="bar">
        @if (backButtonType() === 'MANUAL_BACK') {
          <button type="button" class="back" aria-label="zurück" (click)="goBack()"><app-icon name="arrow-left" [size]="26" /></button>
        }
        @if (title()) {
          <h1 class="title globalFontMedium_20" [attr.id]="pageId() || null" [innerHTML]="title()"></h1>
        }
        <button type="button" class="end close" aria-label="schließen" (click)="close()">
          <app-icon name="x-circle-fill" [size]="32" />
        </button>
      </div>
    </header>
  `,
  styleUrls: ['./header.css', './closable-header.component.css'],
  host: { '[attr.title]': 'null' }, // else the browser shows it beside the mouse
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClosableHeaderComponent {
  static readonly COMPONENT_NAME = 'ClosableHeaderComponent';

  private readonly logger = inject(Logger);

  /**
   * Only "MANUAL_BACK" shows the arrow; "NONE" and undefined both leave it out.
   */
  readonly backButtonType = input<BackButtonType>();
  /**
   * Becomes the id of the heading. An empty one sets no attribute, and without a title there is no
   * heading to carry it.
   */
  readonly pageId = input('');
  /**
   * Drawn as HTML, so markup inside it takes effect after Angular's sanitizing.
   */
  readonly title = input('');
  /**
   * The bare attribute `helpStyle` counts as true, the text "false" as false.
   */
  readonly helpStyle = input(false, { transform: booleanAttribute });
  readonly manualBackButtonClickedEvent = output<void>();
  readonly closeButtonClickedEvent = output<void>();

  protected goBack(): void {
    this.logger.log(ClosableHeaderComponent.COMPONENT_NAME, 'back clicked');
    this.manualBackButtonClickedEvent.emit();
  }

  protected close(): void {
    this.logger.log(ClosableHeaderComponent.COMPONENT_NAME, 'close clicked');
    this.closeButtonClickedEvent.emit();
  }
}
