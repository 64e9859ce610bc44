/*
 * Holds the behaviour shared by pages that stand in for something that needs activation. A
 * subclass supplies the texts, the name for tracking and the destination; this class tracks the
 * visit, goes back, or starts the activation. The destination travels as navigation state, so that
 * the activation page can lead on from there.
 */
import { Directive, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { ActivationCodeNavigationState } from '../../account/activation/activation-code-navigation-state.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ENTER_ACTIVATION_CODE_ROUTE_URL } from '../../core/navigation/route-paths';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ActionHintComponent } from '../../ui/action-hint/action-hint.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';

/** What these pages are made of. Their template is "activation-hint-page.html". */
export const ACTIVATION_HINT_PARTS = [ActionHintComponent, IonContent, NewPagetitleComponent, TenantPictureComponent, TextHeaderComponent];

/** Stands in for pages that need an activated account, and leads to the activation. */
@Directive()
export abstract class ActivationHintPage implements ViewWillEnter {
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  /**
   * Protected, unlike the other services, so that subclasses can use the toggles too, for instance
   * to work out their destination.
   */
  protected readonly featureToggles = inject(FeatureToggleService);

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;
  protected abstract readonly titleId: string;
  protected abstract readonly pageTitle: string;
  protected abstract readonly notRegistered: string;
  protected abstract readonly hint: { message: string; actionButton: string };

  /** Where the user wanted to go. */
  protected abstract getDestination(): ActivationCodeNavigationState;

  /**
   * The name is read on entering and not in the constructor, where the fields of the subclass are
   * not set yet.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  protected startAuthorization(): void {
    // Worked out at the moment of the tap. With hasEvk enabled and a destination of
    // continueToContract, the state holds both flags as true. The destination is spread last, so a
    // subclass that sets continueToEvkConsent itself overrides the toggle.
    const state = { continueToEvkConsent: this.featureToggles.featureEnabled('hasEvk'), ...this.getDestination() };
    void this.routingHandler.navigate([ENTER_ACTIVATION_CODE_ROUTE_URL], { replaceUrl: true, state });
  }
}
