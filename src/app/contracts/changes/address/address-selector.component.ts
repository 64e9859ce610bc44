import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { PartnerAddress } from '../../../backend/contracts/contracts.model';
import { createAddressHTMLString } from '../../../backend/contracts/postal-address';
import { IconComponent } from '../../../ui/icon/icon.component';

/** An address on the card: one of several to choose from, or the only one, with a tick when the insurer knows it. */
@Component({
  selector: 'app-address-selector',
  imports: [IconComponent],
  template: `
    @if (isSelectable()) {
      <label>
        <input type="radio" name="selectedAddress" [value]="value()" (change)="onSelection.emit()" />
        <span class="globalFontRegular_17" [innerHTML]="text()"></span>
      </label>
    } @else {
      <div class="only">
        <span class="sign">
          @if (selected()) {
            <app-icon name="check" />
          }
        </span>
        <span class="globalFontRegular_17" [innerHTML]="text()"></span>
      </div>
    }
  `,
  styleUrl: './address-selector.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressSelectorComponent {
  readonly address = input<PartnerAddress>();
  /** By which the form knows a selectable address. */
  readonly value = input('');
  readonly isSelectable = input(true, { transform: booleanAttribute });
  readonly selected = input(true, { transform: booleanAttribute });
  readonly onSelection = output<void>();

  protected readonly text = computed(() => createAddressHTMLString(this.address()));
}
