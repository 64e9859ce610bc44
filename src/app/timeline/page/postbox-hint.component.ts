/*
 * Offers the digital postbox to privately insured users who have not taken it up, and leads them
 * to the consent page. Whether the hint shows is one computed value, made from the user's state in
 * the store and a local mark for a requested account deletion. The subscription in the constructor
 * sets that mark, and nothing takes it back. The tenant changes how the hint looks and closes, not
 * who sees it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DIGITAL_DOCUMENT_CONSENT_ROUTE_URL } from '../../core/navigation/route-paths';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ActionHintComponent } from '../../ui/action-hint/action-hint.component';

/** Tells people who still get their letters on paper that the app can receive them. */
@Component({
  selector: 'app-postbox-hint',
  imports: [ActionHintComponent, TranslatePipe],
  template: `
    @if (isOfInterest()) {
      <app-action-hint
        id="documents"
        type="closeToButton"
        webtrekkCaller="TimelinePage"
        [style]="isOstrela ? 'info' : 'normal'"
        [message]="'hints.postbox.message' | translate"
        [actionButtonText]="'hints.postbox.actionButton' | translate"
        [hideButtonText]="'hints.postbox.hideButton' | translate"
        [showHideButtonTop]="isOstrela"
        [showCloseButton]="!isOstrela"
        (actionButtonCallbackEvent)="startAuthorization()"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PostboxHintComponent {
  private readonly store = inject(Store);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  /**
   * A snapshot, read once when the component is made. If it is false, `isOfInterest` stops there
   * and reads none of the signals, so the hint stays away as long as this component lives.
   */
  private readonly isUserPKV = this.store.selectSnapshot(AppState.isUserPKV);
  private readonly authLevel2 = this.store.selectSignal(UserState.authLevel2);
  private readonly postboxConsented = this.store.selectSignal(UserState.postboxConsented);
  /** Once seen, the hint stays away, even when the user keeps the account after all. */
  private readonly accountDeletionRequested = signal(false);
  /**
   * Consent counts as refused only when it is exactly false. At the second level a value that is
   * not known yet therefore keeps the hint hidden, so it does not flash up while consents load.
   * Below that level the consent is not even looked at.
   */
  protected readonly isOfInterest = computed(
    () => this.isUserPKV && !(this.authLevel2() && this.postboxConsented() !== false) && !this.accountDeletionRequested(),
  );

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, so the subscription has
   * to be made in here.
   */
  constructor() {
    this.store
      .select(UserState.dateOfAccountDeletion)
      .pipe(takeUntilDestroyed())
      .subscribe(date => {
        // The day of the deletion itself, with 0 days left, still counts; with -1 the date is past
        // and does not.
        const isToCome = date !== null && this.store.selectSnapshot(UserState.daysUntilAccountDeletion) >= 0;
        this.accountDeletionRequested.update(wasSeen => wasSeen || isToCome);
      });
  }

  /** Accounts that are not activated yet are led to the activation code first. */
  protected startAuthorization(): void {
    void this.routingHandler.navigate([DIGITAL_DOCUMENT_CONSENT_ROUTE_URL], { replaceUrl: true });
  }
}
