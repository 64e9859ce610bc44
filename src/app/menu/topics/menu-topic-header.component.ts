/*
 * Turns the two clicks of a shared text header into calls on MenuHelper: the arrow goes to
 * onManualBackButtonClickedEvent, the X to onCloseButtonClickedEvent, while title and id are
 * passed through to the header.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';

/** The header of a page above the side menu. Its arrow leads back to the menu; its X closes the menu, too. */
@Component({
  selector: 'app-menu-topic-header',
  imports: [TextHeaderComponent],
  template: `
    <app-text-header
      headerType="CLOSABLE_HEADER"
      [backButtonType]="hasBackButton() ? 'MANUAL_BACK' : 'NONE'"
      [pageTitle]="pageTitle()"
      [pageId]="pageId()"
      (manualBackButtonClickedEvent)="backToMenu()"
      (closeButtonClickedEvent)="closeMenu()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuTopicHeaderComponent {
  private readonly menuHelper = inject(MenuHelper);

  readonly pageTitle = input.required<string>();
  readonly pageId = input('');
  /**
   * Left out, it is true; booleanAttribute also reads a bare attribute as true and the text
   * 'false' as false, which hides the arrow.
   */
  readonly hasBackButton = input(true, { transform: booleanAttribute });

  protected backToMenu(): void {
    void this.menuHelper.onManualBackButtonClickedEvent(true);
  }

  protected closeMenu(): void {
    void this.menuHelper.onCloseButtonClickedEvent(true);
  }
}
