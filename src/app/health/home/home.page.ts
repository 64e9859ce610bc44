/*
 * Fills a pictured header page with a greeting, the user's name and a welcome text. The name
 * follows the store as a signal, so the view is refreshed under OnPush without a subscription in
 * this class. Entering the page is reported to the tracking service.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { escapeMarkup } from '../../core/texts/markup';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { ContactHandlerService } from '../../menu/support/contact-handler.service';
import { PicturedBackgroundHeaderPageComponent } from '../../ui/pictured-page/pictured-background-header-page.component';

/** The first page after signing in. */
@Component({
  selector: 'app-home-page',
  imports: [PicturedBackgroundHeaderPageComponent, TranslatePipe],
  template: `
    <app-pictured-background-header-page
      pictureName="Boot"
      logo
      backButtonType="NONE"
      pageId="titleHomePageId"
      titleAlignment="Left"
      [preTitleOnPicture]="greeting()"
      [titleOnPicture]="name()"
      [textOnPicture]="'homePage.welcome2' | translate"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomePage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'HomePage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);

  protected readonly greeting = inject(ContactHandlerService).followWelcomeMessage();
  private readonly nameOfUser = this.store.selectSignal(UserState.nameOfUser);
  /** Absent until the person's data have been read: a bar stands in its place. */
  protected readonly name = computed(() => {
    // An empty name counts as absent, like an undefined one, so no lone comma appears. Only the
    // name is escaped, then the comma is joined on: a name with bold tags in it keeps them as
    // visible characters.
    const name = this.nameOfUser();
    return name ? `${escapeMarkup(name)},` : undefined;
  });

  /**
   * Ionic may keep a page alive while another lies on top of it. This hook runs again on the
   * return, which ngOnInit would not, so each visit is counted.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(HomePage.COMPONENT_NAME);
  }
}
