import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngxs/store';
import { isPartNotLoaded } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ShowMessage } from '../../core/messages/message.actions';
import { AppNavigator, NavigationOptions } from '../../core/navigation/app-navigator';
import { followCurrentUrl } from '../../core/navigation/current-url';

/** The one road from page to page. */
@Injectable({ providedIn: 'root' })
export class PageNavigator extends AppNavigator {
  protected readonly logger = inject(Logger);
  protected readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly currentUrl = followCurrentUrl();

  override async navigate(commands: string[], options: NavigationOptions = {}, back = false): Promise<boolean> {
    try {
      this.logger.log('RoutingHandlerService', 'navigate', await this.getCurrentRoute(), commands);
      await (back ? this.navController.navigateBack(commands, options) : this.navController.navigateForward(commands, options));
      // The route that the router holds now: after a refusal it is the former one.
      this.store.dispatch(new AddLogStatement('VISITED_PAGE', `[${await this.getCurrentRoute()}]`));
    } catch (error) {
      this.logger.log('RoutingHandlerService', 'Error while navigate', error);
      if (isPartNotLoaded(error)) {
        this.store.dispatch(new ShowMessage(error, true));
      }
    }
    return true;
  }

  /** The present page leaves the way it came, and its place in the history with it. */
  async backTo(route: string, state?: Record<string, unknown>): Promise<void> {
    await this.navigate([route], state ? { replaceUrl: true, state } : { replaceUrl: true }, true);
  }

  /** For pages that know no way back of their own. */
  async backInHistory(): Promise<void> {
    this.navController.back();
  }

  override async getCurrentRoute(): Promise<string | undefined> {
    return this.currentUrl();
  }

  /** What the running navigation hands to its target page; pages read it while they are created. */
  getRoutingExtrasState<T extends object>(): T | undefined {
    return this.router.currentNavigation()?.extras.state as T | undefined;
  }
}
