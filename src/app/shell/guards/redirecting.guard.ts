import { inject } from '@angular/core';
import { CanActivate, Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ENTER_ACTIVATION_CODE_ROUTE_URL } from '../../core/navigation/route-paths';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/** Decides at once, on what is known at that moment, and may lead to another page in place of the asked one. */
export abstract class RedirectingGuard implements CanActivate {
  protected readonly store = inject(Store);
  protected readonly featureToggles = inject(FeatureToggleService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  private readonly router = inject(Router);

  abstract canActivate(): boolean;

  protected leadTo(route: string, state?: Record<string, unknown>): false {
    void this.routingHandler.navigate([route], { replaceUrl: true, state });
    return false;
  }

  /** As `leadTo`. Where the user has just entered the activation code, the page of the code moves out the way it came in. */
  protected leadOnTo(route: string): false {
    // The current route is already that of the asked page.
    const isAfterActivation = this.router.url === ENTER_ACTIVATION_CODE_ROUTE_URL;
    void this.routingHandler.navigate([route], { replaceUrl: true }, isAfterActivation);
    return false;
  }
}
