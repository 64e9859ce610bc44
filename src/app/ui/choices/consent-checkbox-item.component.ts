/*
 * Renders a column of optional consent texts with a checkbox and a link button, which opens a
 * popover with a legal text. The checkbox works directly on the form control passed in, and a
 * truthy change event from it is passed on without a payload. The popover is kept as a promise
 * that the click handler, the dismissal callback and the destroy hook share, so one instance has
 * at most one popover at a time.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { PopoverController } from '../../core/overlay/overlay-controllers';
import { eyecatcherPopover } from '../eyecatcher/eyecatcher-modal.page';
import { CheckboxItem } from './checkbox-item.component';

/** The body of a consent page. Only the empty text removes a row. */
@Component({
  selector: 'app-consent-checkbox-item',
  imports: [CheckboxItem],
  template: `
    <div class="block" [class]="extraClass()">
      @if (userDataTitle() !== '') {
        <div class="globalFontBold_16" [innerHTML]="userDataTitle()"></div>
      }
      @if (userData() !== '') {
        <div class="user-data globalFontMedium_16" [innerHTML]="userData()"></div>
      }
      @if (additionalConsentDescription() !== '') {
        <div class="description globalFontBold_16" [innerHTML]="additionalConsentDescription()"></div>
      }
      @if (consentText1() !== '') {
        <app-checkbox-item [control]="control()" [label]="consentText1() ?? ''" (onChangeEvent)="$event && onChangeEvent.emit()" />
      }
      @if (valdoriaGroupLinkText() !== '') {
        <button type="button" class="globalFontRegular_17" [innerHTML]="valdoriaGroupLinkText()" (click)="actionLegal()"></button>
      }
      @if (consentText2() !== '') {
        <div class="globalFontRegular_17" [innerHTML]="consentText2()"></div>
      }
      <ng-content />
    </div>
  `,
  styleUrl: '../buttons/text-button.css',
  styles: `
    .block {
      padding-block: 4px 25px;
      overflow-wrap: anywhere;
    }
    .user-data {
      margin-bottom: var(--app-space-16);
      line-height: 25px;
    }
    .description {
      margin-bottom: var(--app-space-8);
    }
    button {
      min-height: 44px;
      padding-block: 10px;
      text-decoration: underline;
      text-underline-offset: 3px;
    }
    @media (min-width: 768px) {
      .block {
        max-width: var(--app-width-input);
        margin-inline: auto;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentCheckboxItem {
  static readonly COMPONENT_NAME = 'ConsentCheckboxItem';

  private readonly popoverController = inject(PopoverController);
  private readonly webtrekk = inject(WebtrekkService);
  /**
   * Set from the tap until the popover has been dismissed; undefined means that a new one may
   * open.
   */
  private popover?: Promise<HTMLIonPopoverElement>;

  readonly control = input.required<FormControl>();
  /**
   * The template compares with !== '', so undefined keeps the row, just without text, while the
   * default '' drops it. The same holds for the other row texts below.
   */
  readonly userDataTitle = input<string | undefined>('');
  readonly userData = input<string | undefined>('');
  readonly additionalConsentDescription = input<string | undefined>('');
  readonly consentText1 = input<string | undefined>('');
  readonly valdoriaGroupLinkText = input<string | undefined>('');
  /**
   * This title and the text after it make no row. They are read at the moment of the click, and
   * undefined becomes ''.
   */
  readonly valdoriaGroupTitle = input<string | undefined>('');
  readonly valdoriaGroupText = input<string | undefined>('');
  readonly consentText2 = input<string | undefined>('');
  readonly extraClass = input('');
  readonly webtrekkCaller = input('');
  /** Pages may set this input, but nothing depends on it. */
  readonly externalLink = input<unknown>();
  /** Comes once for each change, also after a tap on the label. */
  readonly onChangeEvent = output<void>();

  constructor() {
    // Closes a popover that would otherwise outlive the page. Awaiting the promise also covers one
    // that is still being created; without one, the optional call does nothing.
    inject(DestroyRef).onDestroy(async () => (await this.popover)?.dismiss());
  }

  protected async actionLegal(): Promise<void> {
    this.webtrekk.trackAction(`${this.webtrekkCaller()}.${ConsentCheckboxItem.COMPONENT_NAME}.LegalLink`);
    if (this.popover) {
      return; // a second tap while it opens
    }
    // The promise itself is stored, before the first await, so the check above already sees it
    // while the overlay is being created.
    this.popover = this.popoverController.create(
      eyecatcherPopover({
        eyecatcherId: 'idConsentCheckboxValdoria',
        informationTitle: this.valdoriaGroupTitle() ?? '',
        informationText: this.valdoriaGroupText() ?? '',
        informationDate: '',
        informationPicture: '',
        closeButtonTitle: '',
        canHide: false,
      }),
    );
    const popover = await this.popover;
    // Registered before present() and not awaited: the promise resolves only when the popover
    // closes, so waiting here would keep it from being shown. Clearing the field lets the link
    // open it again.
    void popover.onDidDismiss().then(() => (this.popover = undefined));
    await popover.present();
  }
}
