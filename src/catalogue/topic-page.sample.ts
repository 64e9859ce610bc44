/*
 * Builds a table of topic pages in which an entry without a loader of its own opens one simple
 * sample page. The page itself only shows a header and hands its back and close clicks to the menu
 * helper. It isn't exported: other code reaches it through the `load` functions of the table.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TopicPage, TopicPageName, topicPages } from '../app/menu/topics/topic-pages';
import { MenuHelper } from '../app/shell/navigation/menu-helper';
import { TextHeaderComponent } from '../app/ui/headers/text-header.component';

/** Stands in for the pages that are still to come. */
@Component({
  selector: 'app-topic-page-sample',
  imports: [IonContent, TextHeaderComponent],
  template: `
    <app-text-header
      pageTitle="Passwort ändern"
      backButtonType="MANUAL_BACK"
      headerType="CLOSABLE_HEADER"
      (manualBackButtonClickedEvent)="menuHelper.onManualBackButtonClickedEvent(true)"
      (closeButtonClickedEvent)="menuHelper.onCloseButtonClickedEvent(true)"
    />
    <ion-content>
      <p class="globalFontRegular_17">Any page that opens above the menu.</p>
    </ion-content>
  `,
  styles: `
    ion-content {
      --padding-start: 16px;
      --padding-end: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class TopicPageSample {
  /**
   * The template reads none of these three inputs. They are declared so that an opener can pass
   * them, since Angular doesn't accept an input that a component doesn't know.
   */
  readonly calledFromMenu = input<boolean>();
  readonly presetValue = input<number>();
  readonly previousPostboxActivationState = input<boolean>();
  protected readonly menuHelper = inject(MenuHelper);
}

/**
 * Gives a promise of the class, the same shape that a lazy import of a component has.
 */
const load = async () => TopicPageSample;

/**
 * The order of the spread matters: `page` comes last, so its own `load` wins and the sample only
 * fills the gap. `Object.fromEntries` forgets which names were in the table, hence the cast.
 */
export const sampleTopicPages = Object.fromEntries(
  Object.entries<TopicPage>(topicPages).map(([name, page]) => [name, { load, ...page }]),
) as Record<TopicPageName, TopicPage>;
