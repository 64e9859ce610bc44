/*
 * Draws a card with one field for a code and closes with a role, not with the code itself. Whoever
 * opens the card hands in the `FormControl` and reads the value from it afterwards. Submitting an
 * empty field keeps the card open and sends a validation message through the store, which is
 * withdrawn by a submit with a value or when the card is destroyed.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { TEXTS } from '../../core/texts/text-table';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { CardModalComponent } from '../../ui/card-modal/card-modal.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';

/** A card on which an adviser enters the code of the insurer's portal. */
@Component({
  selector: 'app-enter-vb-code-modal',
  imports: [CardModalComponent, InputItemComponent, PageValidationMessageComponent, PrimaryButtonComponent, TenantPictureComponent],
  template: `
    <app-card-modal #card [title]="texts.pageTitle">
      <form (submit)="$event.preventDefault(); submit(card)">
        <app-tenant-picture path="illustrations/advisor-code" />
        <h2 class="globalFontMedium_17">{{ texts.title }}</h2>
        <app-page-validation-message />
        <!-- A password manager would fill in the user's own password. -->
        <app-input-item
          passwordtoggle
          id="vBCodeId"
          type="password"
          autocomplete="one-time-code"
          [label]="texts.labelVBCode"
          [control]="code()"
        />
        <app-primary-button id="submitButtonId" type="submit" [label]="texts.submit" />
      </form>
    </app-card-modal>
  `,
  styles: `
    app-tenant-picture {
      width: 144px;
      height: 144px;
      margin-inline: auto;
    }
    h2 {
      margin: 8px 0 24px;
      color: var(--app-text-title);
      text-align: center;
      text-wrap: balance;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EnterVbCodeModalPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'EnterVbCodeModalPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  /**
   * A required query throws when it is read before the view exists, so it is read only on
   * destruction.
   */
  private readonly message = viewChild.required(PageValidationMessageComponent);

  /**
   * Belongs to the opener: `AdviserMode` takes the value after the card has closed and then resets
   * the field.
   */
  readonly code = input.required<FormControl<string>>();

  protected readonly texts = TEXTS.vbCode;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      if (this.message().messageText()) {
        this.store.dispatch(new HidePageValidationMessage()); // pages below show it, too
      }
    });
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(EnterVbCodeModalPage.COMPONENT_NAME);
  }

  protected submit(card: CardModalComponent): void {
    // Only the empty string is refused. Any other input, even a single space, goes on as typed,
    // and `AdviserMode` has it checked.
    if (this.code().value) {
      this.store.dispatch(new HidePageValidationMessage());
      // `AdviserMode` compares the role with this very string; with another one it would drop the
      // code and keep the mode off.
      card.close('onStartProcessClicked');
    } else {
      this.store.dispatch(new ShowMessageAsPageValidation('MissingSelection', true));
    }
  }
}
