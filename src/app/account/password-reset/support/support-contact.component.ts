import { ChangeDetectionStrategy, Component, OnInit, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { interval } from 'rxjs';
import { SetSelectedSupportTopic } from '../../../core/session-state/session.actions';
import { ContactTexts } from '../../../core/texts/text-records.model';
import { ContactHandlerService } from '../../../menu/support/contact-handler.service';
import { ContactComponent } from '../../../ui/contact/contact.component';

const MINUTE = 60_000;

/** The app support: by telephone during its hours, by e-mail outside them. */
@Component({
  selector: 'app-support-contact',
  imports: [ContactComponent],
  template: `
    <app-contact hasBorder [fullWidth]="false" [texts]="texts()" [showPhoneContact]="isStaffed()" [showMailContact]="!isStaffed()" />
  `,
  styles: `
    :host {
      display: block;
      /* The contact has an inner space of its own at both sides */
      margin: var(--app-space-16) calc(-1 * var(--app-space-16)) var(--app-space-32);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupportContactComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly contactHandler = inject(ContactHandlerService);

  readonly record = input.required<ContactTexts>();

  protected readonly texts = linkedSignal(() => this.record());
  protected readonly isStaffed = signal(true);

  constructor() {
    interval(MINUTE)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.followOfficeHours());
  }

  async ngOnInit(): Promise<void> {
    // The topic decides on the telephone number.
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'activation' }));
    await this.contactHandler.readOfficeHoursFromCms();
    this.texts.set(await this.contactHandler.fillContactComponentTexts(this.record()));
    this.followOfficeHours();
  }

  private followOfficeHours(): void {
    this.isStaffed.set(this.contactHandler.isOfficeHours('app'));
    this.texts.update(texts => this.contactHandler.updateOfficeHoursDependentTexts(texts, 'app'));
  }
}
