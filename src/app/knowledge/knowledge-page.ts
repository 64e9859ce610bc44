import { Directive, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../core/analytics/webtrekk.service';
import { ModalController } from '../core/overlay/overlay-controllers';
import { SessionState } from '../core/session-state/session.state';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';

/** A page of the knowledge base: one of the contract tab, or above a question of the recording, which it gives way to. */
@Directive()
export abstract class KnowledgePage {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  private readonly modalController = inject(ModalController);

  protected readonly isOverlay = !!this.store.selectSnapshot(SessionState.page1x1CalledFrom);

  protected back(): void {
    void (this.isOverlay ? this.modalController.dismiss(undefined, 'backToSubmission') : this.routingHandler.navigateBack());
  }
}
