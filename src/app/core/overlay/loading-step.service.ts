import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../messages/message.actions';
import { LoadingService } from './loading.service';

const LONGEST_TIME = 50_000;

/** Something that the user waits for: the overlay while it is on its way, and a message when it does not come. */
@Injectable({ providedIn: 'root' })
export class LoadingStepService {
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly loading = inject(LoadingService);
  private readonly errorMessages = inject(ErrorMessageMapperService);

  /**
   * Loads under the overlay, and shows when that has gone. False when something has failed, which the user is told, or
   * when the person has signed out meanwhile.
   */
  async loadAndShow<T>(errorSuffix: string, load: () => Promise<T>, show: (loaded: T) => unknown = () => {}): Promise<boolean> {
    const visit = this.dataOwner.startVisit();
    void this.loading.presentLoading(LONGEST_TIME);
    try {
      const loaded = await load();
      await this.loading.dismissLoading(true);
      if (visit.isCurrent()) {
        await show(loaded);
      }
      return visit.isCurrent();
    } catch (error) {
      await this.loading.dismissLoading();
      if (visit.isCurrent()) {
        this.showError(error, errorSuffix);
      }
      return false;
    }
  }

  showError(error: unknown, suffix: string): void {
    this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error, suffix), 'Error'));
  }
}
