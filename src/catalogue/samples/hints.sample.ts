/*
 * Brings together action hints, contact details, expandable topics and validation messages, with
 * markup in a separate HTML file. Texts come from the app's text table and from a small list of
 * questions in this code. Which question is open is kept in a signal of the component, while page
 * messages are shown and hidden by actions sent to the store.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../app/core/messages/message.actions';
import { TEXTS } from '../../app/core/texts/text-table';
import { TranslatePipe } from '../../app/core/texts/translate.pipe';
import { ActionHintComponent } from '../../app/ui/action-hint/action-hint.component';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { ContactComponent } from '../../app/ui/contact/contact.component';
import { DisclaimerComponent } from '../../app/ui/contact/disclaimer.component';
import { ExpandableComponent } from '../../app/ui/expandable/expandable.component';
import { FaqTopicComponent } from '../../app/ui/expandable/faq-topic.component';
import { FieldValidationMessageComponent } from '../../app/ui/messages/field-validation-message.component';
import { PageValidationMessageComponent } from '../../app/ui/messages/page-validation-message.component';

/**
 * The texts are HTML strings and need to be rendered as such. Titles also identify the topics for
 * opening and closing, so no two may be equal. The second text repeats one list item twelve times
 * to get a long answer.
 */
const FAQ = [
  {
    title: 'Wie lange dauert die Bearbeitung?',
    text: '<p>Ganz oben im Postfach steht die aktuelle Bearbeitungszeit.</p><p>Sobald sich etwas ändert, sehen Sie es auf der Startseite.</p>',
  },
  {
    title: 'Warum ist mein Erstattungsbetrag niedriger als die Rechnung?',
    text: `<p>Das kann mehrere Gründe haben:</p><ul>${'<li>Ihr Tarif sieht eine Selbstbeteiligung vor.</li>'.repeat(12)}</ul>`,
  },
];

@Component({
  selector: 'app-hints-sample',
  imports: [
    ActionHintComponent,
    ContactComponent,
    DisclaimerComponent,
    ExpandableComponent,
    FaqTopicComponent,
    FieldValidationMessageComponent,
    IonContent,
    PageValidationMessageComponent,
    SecondaryButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './hints.sample.html',
  styles: `
    .samples {
      padding: var(--app-space-16);
    }
    h1 {
      margin: 0;
    }
    h2 {
      margin: var(--app-space-32) 0 var(--app-space-8);
      color: var(--app-text-lighter);
    }
    app-action-hint,
    app-contact,
    app-secondary-button {
      margin-bottom: var(--app-space-16);
    }
    .photo {
      padding: var(--app-space-16) var(--app-space-16) 1px;
      background: var(--app-text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HintsSample {
  private readonly store = inject(Store);

  protected readonly hints = TEXTS.hints;
  /**
   * The spread must come first: the three properties after it replace those of supportContact, and
   * in the reverse order the table's values would win.
   */
  protected readonly contact = {
    ...TEXTS.contact.supportContact,
    text: '0800 0000000<br/>Wir sind von Mo. - Fr. von 8:00 - 19:00 Uhr telefonisch für Sie da.',
    phoneNumber: '08000000000',
    mailAddress: 'service@heltrava.example',
  };
  protected readonly faq = FAQ;
  /**
   * Starts with the first question open. The list must not be empty, or reading title would throw
   * while the component is created.
   */
  protected readonly openTopic = signal(FAQ[0]!.title);
  protected readonly expanded = signal(false);

  /**
   * Keeps at most one topic open, since the signal holds a single title. With the first open,
   * toggle(second) switches over to the second, and calling it again closes that one, leaving a
   * value that equals neither title.
   */
  protected toggle(title: string): void {
    this.openTopic.update(open => (open === title ? '' : title));
  }

  /**
   * Takes the key of a text, not the text itself, and hands both arguments to the action
   * unchanged.
   */
  protected showMessage(errorKey: string, isError: boolean): void {
    this.store.dispatch(new ShowMessageAsPageValidation(errorKey, isError));
  }

  protected hideMessage(): void {
    this.store.dispatch(new HidePageValidationMessage());
  }
}
