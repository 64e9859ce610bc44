import { ChangeDetectionStrategy, Component, OnInit, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval } from 'rxjs';
import { ContactTexts } from '../../../core/texts/text-records.model';
import { ContactComponent } from '../../../ui/contact/contact.component';
import { ContactHandlerService } from '../contact-handler.service';
import { Hotline } from '../office-hours';

const MINUTE = 60_000;

/**
 * How to reach a hotline: by telephone during its hours, in writing outside them. Its number is the one for the support
 * topic that is selected when the card appears. It is there at once, only the hours wait for the content service.
 */
@Component({
  selector: 'app-hotline',
  imports: [ContactComponent],
  template: `
    @if (texts(); as texts) {
      <app-contact
        [fullWidth]="false"
        [hasBorder]="hasBorder()"
        [texts]="texts"
        [showPhoneContact]="offersCall()"
        [showMailContact]="!isStaffed() || !offersCall()"
        [externalMailHandling]="hasForm()"
        (onMailClickEvent)="formWanted.emit()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HotlineComponent implements OnInit {
  private readonly contactHandler = inject(ContactHandlerService);

  readonly record = input.required<ContactTexts>();
  readonly hotline = input.required<Hotline>();
  readonly hasBorder = input(false, { transform: booleanAttribute });
  /** The page has a form, which opens in place of a mail. Then the call button stays when the hours end. */
  readonly hasForm = input(false, { transform: booleanAttribute });
  readonly formWanted = output<void>();

  protected readonly texts = signal<ContactTexts | undefined>(undefined);
  protected readonly isStaffed = signal(true);
  private readonly wasStaffed = signal(true);
  protected readonly offersCall = computed(() => this.isStaffed() || (this.hasForm() && this.wasStaffed()));

  constructor() {
    interval(MINUTE)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.followOfficeHours());
  }

  ngOnInit(): void {
    void this.initOfficeHoursUpdate();
  }

  private async initOfficeHoursUpdate(): Promise<void> {
    const hoursAreRead = this.contactHandler.readOfficeHoursFromCms();
    this.texts.set(await this.contactHandler.fillContactComponentTexts(this.record()));
    this.takeOfficeHours();
    await hoursAreRead;
    this.takeOfficeHours();
  }

  private takeOfficeHours(): void {
    this.followOfficeHours();
    this.wasStaffed.set(this.isStaffed());
  }

  private followOfficeHours(): void {
    this.isStaffed.set(this.contactHandler.isOfficeHours(this.hotline()));
    this.texts.update(texts => texts && this.contactHandler.updateOfficeHoursDependentTexts(texts, this.hotline()));
  }
}
