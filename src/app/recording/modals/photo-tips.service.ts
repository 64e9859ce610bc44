import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter, map, tap } from 'rxjs';
import { TEXTS } from '../../core/texts/text-table';
import { EyecatchersHandlerService } from '../../notices/eyecatchers-handler.service';
import { ClearEyecatcherClosed, UnHideEyecatcher } from '../../notices/eyecatchers.actions';
import { idFirstTimeTakePictureInfoRead as TIPS } from '../../notices/eyecatchers.model';
import { EyecatchersState } from '../../notices/eyecatchers.state';

/** The tips for good photographs: a notice that comes before each document until the user has hidden it for good. */
@Injectable({ providedIn: 'root' })
export class PhotoTipsService {
  static readonly COMPONENT_NAME = 'PhotoTipsService';

  private readonly store = inject(Store);
  private readonly eyecatchers = inject(EyecatchersHandlerService);
  private readonly texts = TEXTS.recordSubmission.firstTimeTakePicture;

  /** Closed with their button, which also says that the photograph can be taken. */
  readonly accepted$ = this.store.select(EyecatchersState.getEyecatcherClosed).pipe(
    filter(closed => closed?.id === TIPS && closed.buttonClicked),
    tap(() => this.store.dispatch(new ClearEyecatcherClosed(TIPS))),
    map(() => undefined),
  );

  areHidden(): boolean {
    return this.store.selectSnapshot(EyecatchersState.isFirstTimeTakePictureInfoRead);
  }

  showBeforePhotograph(): void {
    this.show(this.texts.closeButtonTitle, true, false);
  }

  /** Whoever had hidden them before will not meet them unasked afterwards either. */
  showOnRequest(): void {
    const wereHidden = this.areHidden();
    this.store.dispatch(new UnHideEyecatcher(TIPS));
    this.show(TEXTS.acceptTitle, false, wereHidden);
  }

  private show(button: string, canBeHidden: boolean, isHiddenAfterwards: boolean): void {
    this.eyecatchers.addEyecatcherFromText(TIPS, this.texts.title, this.texts.text, '', '', button, canBeHidden, isHiddenAfterwards);
  }
}
