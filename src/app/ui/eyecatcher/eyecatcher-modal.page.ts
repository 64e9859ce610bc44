import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import type { PopoverOptions } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { plainText } from '../../core/texts/markup';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { DeleteEyecatcher } from '../../notices/eyecatchers.actions';
import { PrimaryButtonComponent } from '../buttons/primary-button.component';
import { CheckboxItem } from '../choices/checkbox-item.component';
import { IconComponent } from '../icon/icon.component';

/** What a notice shows. Title and text are mark-up. */
export interface EyecatcherContent {
  eyecatcherId: string;
  informationTitle: string;
  informationText: string;
  informationDate: string;
  informationPicture: string;
  /** Without it the notice has only its close icon. */
  closeButtonTitle: string;
  /** Offers not to show the notice again. */
  canHide: boolean;
}

export interface EyecatcherResult {
  eyecatcherId: string;
  hideEyecatcher: boolean;
  /** Closed with the button, not with the icon. */
  buttonClicked: boolean;
}

/** Tells a notice that the user closed from one that a logout took away. */
export const EYECATCHER_CLOSED_ROLE = 'onClosePageClicked';

/** How each notice is opened: `popoverController.create(eyecatcherPopover(content))`. */
export function eyecatcherPopover(content: EyecatcherContent): PopoverOptions {
  return {
    component: EyecatcherModalPage,
    componentProps: { ...content },
    cssClass: 'eyecatcher-modal',
    mode: 'md',
    alignment: 'start',
    size: 'auto',
    animated: false,
    backdropDismiss: false,
    htmlAttributes: { role: 'dialog', 'aria-label': plainText(content.informationTitle) },
  };
}

/** A notice over the page, which its user closes. */
@Component({
  selector: 'app-eyecatcher-modal',
  imports: [CheckboxItem, IconComponent, PrimaryButtonComponent, TranslatePipe],
  template: `
    @if (informationPicture()) {
      <img class="picture" alt="Achtung" [src]="informationPicture()" />
    }
    <div class="head">
      <h2 class="globalFontRegular_22" [innerHTML]="informationTitle()"></h2>
      <button type="button" aria-label="schließen" (click)="close(false)"><app-icon name="x" /></button>
    </div>
    @if (informationText()) {
      <div class="text globalFontRegular_17" [class]="textLayout()" [innerHTML]="informationText()"></div>
    }
    @if (canHide()) {
      <app-checkbox-item [control]="hideEyecatcher" [label]="'hideEyecatcher' | translate" />
    }
    @if (closeButtonTitle()) {
      <app-primary-button id="closeButtonId" [label]="closeButtonTitle()" (onClickEvent)="close(true)" />
    }
  `,
  styleUrl: './eyecatcher-modal.page.css',
  host: { '(document:keydown.escape)': 'close(false)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EyecatcherModalPage {
  static readonly COMPONENT_NAME = 'EyecatcherModalPage';

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);

  readonly eyecatcherId = input('');
  readonly informationTitle = input('');
  readonly informationText = input('');
  /** Pages may set this date, but it is not shown. */
  readonly informationDate = input('');
  readonly informationPicture = input('');
  readonly closeButtonTitle = input('');
  readonly canHide = input(false);

  protected readonly hideEyecatcher = new FormControl(false, { nonNullable: true });
  /** Lists and paragraphs bring their own space. */
  protected readonly textLayout = computed(() => (/^<ul|<p>/i.test(this.informationText()) ? '' : 'plain'));

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(EyecatcherModalPage.COMPONENT_NAME);
  }

  protected close(buttonClicked: boolean): void {
    const eyecatcherId = this.eyecatcherId();
    const result: EyecatcherResult = { eyecatcherId, hideEyecatcher: this.hideEyecatcher.value, buttonClicked };
    this.store.dispatch(new DeleteEyecatcher(eyecatcherId));
    void this.element.closest('ion-popover')?.dismiss(result, EYECATCHER_CLOSED_ROLE);
  }
}
