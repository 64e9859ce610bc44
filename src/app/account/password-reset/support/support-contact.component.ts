/*
 * Passes the given texts on to the hotline component and selects the support topic that goes with
 * them. The topic lives in the store, not in an input, so it is shared with whatever else reads it
 * there.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { SetSelectedSupportTopic } from '../../../core/session-state/session.actions';
import { ContactTexts } from '../../../core/texts/text-records.model';
import { HotlineComponent } from '../../../menu/support/contact/hotline.component';

/** The app support: by telephone during its hours, by e-mail outside them. */
@Component({
  selector: 'app-support-contact',
  imports: [HotlineComponent],
  template: ` <app-hotline hasBorder hotline="app" [record]="record()" /> `,
  styles: `
    :host {
      display: block;
      /* The contact has an inner space of its own at both sides */
      margin: var(--app-space-16) calc(-1 * var(--app-space-16)) var(--app-space-32);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupportContactComponent {
  readonly record = input.required<ContactTexts>();

  /**
   * The constructor runs before the template creates the hotline, so the topic is dispatched by
   * then.
   */
  constructor() {
    // The topic decides on the telephone number.
    inject(Store).dispatch(new SetSelectedSupportTopic({ id: 'activation' }));
  }
}
