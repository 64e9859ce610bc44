/*
 * Gives the support pages one header with two looks, chosen by whether the page lies above the
 * side menu. Both looks report back and close through the same two outputs, so a page handles them
 * once and decides itself where they lead.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';

/** The support pages open above the side menu, with its coloured header, or as pages of their own with the light one. */
@Component({
  selector: 'app-support-header',
  imports: [ClosableHeaderComponent, TextHeaderComponent],
  template: `
    @if (calledFromMenu()) {
      <app-text-header
        headerType="CLOSABLE_HEADER"
        backButtonType="MANUAL_BACK"
        [pageTitle]="pageTitle()"
        [pageId]="pageId()"
        (manualBackButtonClickedEvent)="backClickedEvent.emit()"
        (closeButtonClickedEvent)="closeClickedEvent.emit()"
      />
    } @else {
      <app-closable-header
        [backButtonType]="backButtonType()"
        (manualBackButtonClickedEvent)="backClickedEvent.emit()"
        (closeButtonClickedEvent)="closeClickedEvent.emit()"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupportHeaderComponent {
  readonly calledFromMenu = input(false, { transform: booleanAttribute });
  /**
   * Title and id reach only the header above the menu; the light one is given neither.
   */
  readonly pageTitle = input.required<string>();
  readonly pageId = input('');
  /** Above the menu there always is one. */
  readonly hasBackButton = input(true, { transform: booleanAttribute });
  readonly backClickedEvent = output<void>();
  readonly closeClickedEvent = output<void>();

  /**
   * Translates the flag for the light header only. The other one has its back button fixed in the
   * template, so false has no effect there.
   */
  protected readonly backButtonType = computed(() => (this.hasBackButton() ? 'MANUAL_BACK' : 'NONE'));
}
