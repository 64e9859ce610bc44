import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { LoadingService } from '../../core/overlay/loading.service';

/** Tells on the page why its step has failed. */
@Injectable({ providedIn: 'root' })
export class StepFailureService {
  private readonly store = inject(Store);
  private readonly loading = inject(LoadingService);

  /** Below the overlay nobody would hear the message, and a field that gets the focus back could take it away. */
  async show(failure: unknown): Promise<void> {
    if (this.loading.isShown()) {
      await this.loading.dismissLoading(true);
    }
    this.store.dispatch(new ShowMessageAsPageValidation(failure, true));
  }
}
