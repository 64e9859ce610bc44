/*
 * Shows the consent page for one of three people, where a click on a name first sends that
 * person's values to the store and then has the page built anew.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { SetDateOfAccountDeletion, SetPostboxActivated } from '../../app/core/user-state/user.actions';
import { DigitalDocumentsConsentPage } from '../../app/menu/consents/digital-documents-consent.page';

interface Person {
  isActivated: boolean;
  dateOfAccountDeletion: string | null;
}

/** The buttons below the page open it for other people. It calls the insurer: without a login that fails. */
@Component({
  selector: 'app-consents-sample',
  imports: [DigitalDocumentsConsentPage],
  template: `
    @for (person of [person()]; track person) {
      <app-digital-documents-consent class="ion-page" />
    }
    <nav>
      @for (entry of people; track entry[0]) {
        <button type="button" (click)="show(entry[1])">{{ entry[0] }}</button>
      }
    </nav>
  `,
  styleUrl: './page-with-choices.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentsSample {
  private readonly store = inject(Store);

  /**
   * Becomes [name, person] pairs in the order written; the name is both the button's text and its
   * track key.
   */
  protected readonly people = Object.entries<Person>({
    'Gets letters': { isActivated: false, dateOfAccountDeletion: null },
    'Has the postbox': { isActivated: true, dateOfAccountDeletion: null },
    'Leaves the app': { isActivated: false, dateOfAccountDeletion: '01.04.2027' },
  });
  protected readonly person = signal(this.people[0]![1]);

  protected show(person: Person): void {
    this.store.dispatch([new SetPostboxActivated(person.isActivated), new SetDateOfAccountDeletion(person.dateOfAccountDeletion)]);
    this.person.set({ ...person });
  }
}
