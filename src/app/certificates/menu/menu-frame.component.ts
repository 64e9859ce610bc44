import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SelectionItemComponent } from '../../ui/buttons/selection-item.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';

interface MenuItem {
  itemId: string;
  /** Mark-up. */
  label: string;
  icon: string;
  /** What the icon shows. */
  iconText: string;
  /** Its name in the analytics, after that of the page. */
  trackedAs: string;
}
/** Leads to a page of the app, or to one of the insurer's website. */
export type MenuEntry = MenuItem & ({ page: string } | { link: string });

/** A question with its answers below each other. An info box stands above them, all else that is placed inside below. */
@Component({
  selector: 'app-menu-frame',
  imports: [IconComponent, IonContent, NewHeadlineComponent, SelectionItemComponent, TextHeaderComponent],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      [pageId]="titleId()"
      [pageTitle]="title()"
      (manualBackButtonClickedEvent)="backClicked.emit()"
    />
    <ion-content [id]="contentId()">
      <div class="column">
        <app-new-headline indented [text]="question()" />
        <ng-content select="app-info-box" />
        @for (entry of entries(); track entry.itemId) {
          <app-selection-item hasIcon [isFirst]="$first" [itemId]="entry.itemId" [label]="entry.label" (onClickEvent)="chosen.emit(entry)">
            <app-icon role="img" [attr.aria-label]="entry.iconText" [name]="entry.icon" [size]="32" />
          </app-selection-item>
        }
        <ng-content />
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    .column {
      --app-width-input: 100%; /* links begin where the rows do */
      max-width: var(--app-width-column);
      margin-inline: auto;
      padding-block: var(--app-space-24);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuFrameComponent {
  readonly titleId = input.required<string>();
  readonly contentId = input.required<string>();
  readonly title = input.required<string>();
  readonly question = input.required<string>();
  readonly entries = input.required<MenuEntry[]>();
  readonly chosen = output<MenuEntry>();
  readonly backClicked = output<void>();
}
