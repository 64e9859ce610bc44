/*
 * Shows the app's choice controls on one scrolling Ionic page: comboboxes, a list set straight
 * into the page, checkboxes, a consent box and switches. The class holds a FormControl for each
 * input and the option lists; the template passes both down, so the starting value of a control
 * decides which state it is first seen in. Option lists are key/value entries, and a control holds
 * the key, not the label. Nothing here submits the values or reacts to them.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckboxItem } from '../../app/ui/choices/checkbox-item.component';
import { ComboboxItemComponent } from '../../app/ui/choices/combobox-item.component';
import { ConsentCheckboxItem } from '../../app/ui/choices/consent-checkbox-item.component';
import { KeyValueEntry } from '../../app/ui/choices/key-value-entry.model';
import { KeyValueSelectorComponent } from '../../app/ui/choices/key-value-selector.component';
import { ToggleInputItem } from '../../app/ui/choices/toggle-input-item.component';

/**
 * Uses each name as both key and label, so a control can start with the visible word:
 * entries('Dr.') gives [{ key: 'Dr.', value: 'Dr.' }]. Order and duplicates stay as passed.
 * Options whose key differs from the label, like the countries, must be written out instead.
 */
const entries = (...names: string[]): KeyValueEntry[] => names.map(name => ({ key: name, value: name }));

/**
 * Two links in this template rest on equal ids: labelledBy="listTitleId" points to the heading
 * above the list, and the label's for="settingId" to the id given to the last switch. Rename them
 * in pairs. The bare attributes, such as canSearch or isMandatory, pass an empty string to the
 * input, not true.
 */
@Component({
  selector: 'app-choices-sample',
  imports: [CheckboxItem, ComboboxItemComponent, ConsentCheckboxItem, IonContent, KeyValueSelectorComponent, ToggleInputItem],
  template: `
    <ion-content>
      <section>
        <h1 class="globalFontMedium_26">Choices and switches</h1>

        <h2 class="globalFontMedium_20">Combobox</h2>
        <app-combobox-item
          id="royalTitleId"
          selectorId="royalTitleSelectorId"
          label="Adelstitel (optional)"
          placeholder="Bitte auswählen"
          [control]="royalTitle"
          [keyValueList]="royalTitles"
        />
        <app-combobox-item label="Titel (optional)" placeholder="Bitte auswählen" [control]="title" [keyValueList]="titles" />
        <app-combobox-item id="countryId" label="Land" canSearch [control]="country" [keyValueList]="countries" />
        <app-combobox-item id="scopeId" label="App-Bereich" placeholder="Bitte auswählen" [control]="area" [keyValueList]="areas" />

        <h2 id="listTitleId" class="globalFontMedium_20">List in the page</h2>
        <app-key-value-selector
          id="listId"
          labelledBy="listTitleId"
          [inPopOver]="false"
          [keyValueList]="titles"
          [currentSelectionIndex]="2"
        />

        <h2 class="globalFontMedium_20">Checkboxes</h2>
        <app-checkbox-item label="Hinweis nicht mehr anzeigen" [control]="on" />
        <app-checkbox-item
          title="Übermittlung von Logdatei"
          label="Ich stimme zu, dass die Logdatei meiner Heltrava übermittelt wird, um die Fehleranalyse zu unterstützen."
          [control]="off"
        />

        <h2 class="globalFontMedium_20">Consent</h2>
        <app-consent-checkbox-item
          userDataTitle="Meine E-Mail-Adresse:"
          userData="mara.albrecht@example.org"
          additionalConsentDescription="Einwilligung in die Kundenbefragung"
          consentText1="Ich bin damit einverstanden, dass mich die Valdoria nach meiner Zufriedenheit befragt."
          valdoriaGroupLinkText="Unternehmen der Valdoria Gruppe"
          valdoriaGroupTitle="Die Valdoria Gruppe"
          valdoriaGroupText="Zur Gruppe gehören die Valdoria Krankenversicherung und die Ostrela Krankenversicherung."
          consentText2="Sie können Ihre Einwilligung jederzeit widerrufen."
          webtrekkCaller="ChoicesSample"
          [control]="consent"
        />

        <h2 class="globalFontMedium_20">Switches</h2>
        <app-toggle-input-item
          id="consentAppAcceptedId"
          label="Ich akzeptiere die "
          linkText="Nutzungsbedingungen"
          linkURL="https://www.example.org/nutzungsbedingungen"
          errorMessage="Bitte akzeptieren Sie die Nutzungsbedingungen"
          isMandatory
          [control]="terms"
        />
        <app-toggle-input-item label="Anmeldung mit Fingerabdruck" label2="Statt Ihres Passworts" alternateBackground [control]="finger" />
        <div class="setting">
          <label for="settingId" class="globalFontRegular_17">Seitenrand automatisch erkennen</label>
          <app-toggle-input-item id="settingId" [control]="setting" />
        </div>
      </section>
    </ion-content>
  `,
  styles: `
    section {
      padding: var(--app-space-16);
      max-width: var(--app-width-component);
      margin-inline: auto;
    }
    h2 {
      margin-block: var(--app-space-32) var(--app-space-16);
    }
    .setting {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoicesSample {
  /**
   * Has to equal a key in royalTitles; 'Freiherr' is found there at index 5.
   */
  protected readonly royalTitle = new FormControl('Freiherr');
  /**
   * The first entry's key is the literal text '&nbsp;', six characters long. It turns into a blank
   * only where the label is rendered as HTML.
   */
  protected readonly royalTitles = entries('&nbsp;', 'Baron', 'Baronin', 'Edler', 'Freifrau', 'Freiherr', 'Graf', 'Gräfin', 'Ritter');
  /**
   * Matches no key in titles, whose first key is '&nbsp;', so the combobox starts without a
   * matching entry.
   */
  protected readonly title = new FormControl('');
  /**
   * Shared by the combobox and the list in the page. That list is given index 2, which counted
   * from zero is 'Prof.', so inserting an entry before it changes the selection shown.
   */
  protected readonly titles = entries('&nbsp;', 'Dr.', 'Prof.', 'Prof. Dr.');
  /**
   * Holds the key 'D', not the label 'Deutschland'. Being filled, it passes the required check
   * from the start.
   */
  protected readonly country = new FormControl('D', Validators.required);
  /**
   * Sorted by the German label with Ö treated as O, not by key, which is why 'A' comes last.
   */
  protected readonly countries: KeyValueEntry[] = [
    { key: 'DK', value: 'Dänemark' },
    { key: 'D', value: 'Deutschland' },
    { key: 'EST', value: 'Estland' },
    { key: 'FIN', value: 'Finnland' },
    { key: 'GR', value: 'Griechenland' },
    { key: 'NL', value: 'Niederlande' },
    { key: 'RN', value: 'Niger' },
    { key: 'NGR', value: 'Nigeria' },
    { key: 'A', value: 'Österreich' },
  ];
  /**
   * Required but empty, so this control is invalid from the moment it is created, unlike country.
   */
  protected readonly area = new FormControl('', Validators.required);
  protected readonly areas = entries('Anmeldung', 'Dokumente einreichen', 'Postfach', 'Bescheinigungen');
  protected readonly on = new FormControl(true);
  protected readonly off = new FormControl(false);
  protected readonly consent = new FormControl(false);
  /**
   * Created without a validator: that the terms are mandatory is told to the switch by isMandatory
   * in the template.
   */
  protected readonly terms = new FormControl(true);
  protected readonly finger = new FormControl(false);
  protected readonly setting = new FormControl(true);
}
