/*
 * Switches the signed-in person in the store, so that the menu behind the header button can be
 * looked at for different people. Each button passes its label, which is the key of a person in
 * the table, and the matching data go to the store in one dispatch. The first person is signed in
 * during construction, so the page starts with a filled state.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { SetEMailAndUserClearName, SetUserRoles } from '../../app/core/app-state/app.actions';
import {
  SetAuthLevel,
  SetDateOfAccountDeletion,
  SetDistributionChannel,
  SetNameOfUser,
  SetSex,
} from '../../app/core/user-state/user.actions';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { TextHeaderComponent } from '../../app/ui/headers/text-header.component';

interface Person {
  /**
   * A tuple, not string[], because it is spread into separate constructor arguments and the
   * compiler must know that there are exactly two.
   */
  name: [string, string];
  sex: string;
  roles: string[];
  level: string;
  channel: string;
  deletion: string | null;
}

/**
 * The keys are button labels and lookup keys at once. Object.keys keeps their order, so the entry
 * written first is the one signed in at the start.
 */
const people: Record<string, Person> = {
  'Private insurance': { name: ['Mara', 'Albrecht'], sex: 'W', roles: ['PKV'], level: '2', channel: 'D', deletion: null },
  'Not activated yet': { name: ['Jonas', 'Weidner'], sex: 'M', roles: ['PKV'], level: '1', channel: 'B', deletion: null },
  'With an advisor': { name: ['Mara', 'Albrecht'], sex: 'W', roles: ['PKV', 'BKV'], level: '2', channel: 'E', deletion: null },
  'About to leave': {
    name: ['Maximiliane-Theodora', 'Freifrau von Hohenberg-Altenstein'],
    sex: '',
    roles: ['BKV'],
    level: '2',
    channel: 'D',
    deletion: '31.12.2026',
  },
};

@Component({
  selector: 'app-menu-sample',
  imports: [IonContent, SecondaryButtonComponent, TextHeaderComponent],
  template: `
    <app-text-header pageTitle="Postfach" />
    <ion-content>
      <p class="globalFontRegular_17">Whose menu is it? Choose, then open it with the button in the header.</p>
      @for (name of names; track name) {
        <app-secondary-button [label]="name" (onClickEvent)="signIn(name)" />
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --padding-start: 16px;
      --padding-end: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuSample {
  private readonly store = inject(Store);
  protected readonly names = Object.keys(people);

  constructor() {
    this.signIn(this.names[0]!);
  }

  protected signIn(name: string): void {
    const person = people[name]!;
    this.store.dispatch([
      new SetNameOfUser(...person.name, person.name.join(' ')),
      new SetEMailAndUserClearName(`${person.name[0].toLowerCase()}@example.org`),
      new SetSex(person.sex),
      new SetUserRoles(person.roles),
      new SetAuthLevel(person.level),
      new SetDistributionChannel(person.channel),
      new SetDateOfAccountDeletion(person.deletion),
    ]);
  }
}
