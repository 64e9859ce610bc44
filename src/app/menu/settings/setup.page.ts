/*
 * Builds the list of preference switches and puts each change into effect as soon as it is made.
 * The constructor copies the values held by the app state and by adviser mode into the setup form
 * state, which `formPath` names. From there `shownSwitches` pairs each form control with its
 * label, its condition and its handler. A change goes through `change` to that handler, which
 * dispatches an app action or hands over to the biometric or adviser service. The biometric and
 * barcode handlers wait for an answer from the user, so the outcome can differ from what was
 * switched.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import * as App from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { SetReceiptTypeToRecord } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';
import { AdviserMode } from './adviser-mode';
import * as Setup from './setup.actions';

/**
 * The comparison is "at least", so four taps reveal nothing and the fifth does.
 */
const TAPS_UNTIL_ADVISER_MODE = 5;

/**
 * One row of the list: the control holds the value, and `change` carries a new value out of the
 * form.
 */
interface PresetSwitch {
  id: string;
  label?: string;
  control: FormControl<boolean>;
  isShown: boolean;
  /**
   * Returns `unknown` so that plain and async handlers both fit; the caller drops the result.
   */
  change: (isOn: boolean) => unknown;
}

/**
 * With `nonNullable`, a reset goes back to false instead of null, so the value stays a boolean as
 * `PresetSwitch` requires.
 */
const createSwitch = () => new FormControl(false, { nonNullable: true });

/** The preferences of this phone, and the mode in which advisers send documents. What is switched holds at once. */
@Component({
  selector: 'app-setup',
  imports: [IonContent, MenuTopicHeaderComponent, NewHeadlineComponent, NgxsFormDirective, ReactiveFormsModule, ToggleInputItem],
  providers: [AdviserMode],
  templateUrl: './setup.page.html',
  styleUrl: './setup.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetupPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'SetupPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly toaster = inject(ToasterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly biometrics = inject(BiometricHandlerService);
  private readonly adviserMode = inject(AdviserMode);

  /**
   * A snapshot, read once when the page is created; later changes in the store do not reach it.
   */
  private readonly isBrowser = this.store.selectSnapshot(SessionState.isBrowser);
  private readonly submissionEnabled = inject(FeatureToggleService).featureEnabled('submissionEnabled');
  private readonly hasBiometrics = this.biometrics.getBiometricFeature() !== 'NONE';
  private readonly labels = this.biometrics.getLabelsForBiometricDialog(false);
  /**
   * A signal, so that a tap makes `shownSwitches` compute again.
   */
  private readonly clickCounter = signal(0);

  protected readonly texts = TEXTS.setup;
  protected readonly pageTitle = TEXTS.menu.moreSettings;
  /**
   * Must match the state name and property in `SetupState`: "setup" and "presetsForm".
   */
  protected readonly formPath = 'setup.presetsForm';
  /**
   * The control names must equal the keys of `Presets`, because the form plugin matches the stored
   * model to the controls by name.
   */
  protected readonly presetsForm = new FormGroup({
    eMailPreset: createSwitch(),
    biometricLoginPreset: createSwitch(),
    automaticBarcodePreset: createSwitch(),
    autoSnappingPreset: createSwitch(),
    vBSubmissionPreset: createSwitch(),
    vBCode: new FormControl('', { nonNullable: true }),
  });
  /**
   * The rows are built anew on each computation, but they refer to the same controls, so no switch
   * loses its value when another row appears.
   */
  protected readonly shownSwitches = computed(() => this.createSwitches().filter(({ isShown }) => isShown));

  constructor() {
    const { store } = this;
    // The form state starts with every switch off, so without these five actions the page would
    // not show the preferences in force.
    store.dispatch([
      new Setup.PreAllocateEmailPresetInSetupForm(store.selectSnapshot(AppState.isEMailPreset)),
      new Setup.PreAllocateBiometricLoginPresetInSetupForm(store.selectSnapshot(AppState.isBiometricLoginPreset)),
      new Setup.PreAllocateAutomaticBarcodePresetInSetupForm(store.selectSnapshot(AppState.isAutomaticBarcodeHandling)),
      new Setup.PreAllocateAutoSnappingPresetInSetupForm(store.selectSnapshot(AppState.isAutoSnapping)),
      new Setup.PreAllocateVBSubmissionPresetInSetupForm(this.adviserMode.isOn()),
    ]);
  }

  /**
   * Ionic calls this on each entry, also when it returns to a page it has kept, where the
   * constructor does not run again.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(SetupPage.COMPONENT_NAME);
  }

  protected countTap(): void {
    this.clickCounter.update(count => count + 1);
  }

  /**
   * Expects the control to hold the new value already, since the handler is given `control.value`
   * and not an event.
   */
  protected change({ control, change }: PresetSwitch): void {
    this.presetsForm.markAsPristine(); // nothing gets lost when a push message leads elsewhere
    void change(control.value);
  }

  private createSwitches(): PresetSwitch[] {
    const { eMailPreset, biometricLoginPreset, automaticBarcodePreset, autoSnappingPreset, vBSubmissionPreset } = this.presetsForm.controls;
    // Taps count only where adviser mode is offered. Once the mode is on, its row is shown without
    // any taps, so it can also be switched off.
    const isRevealed = this.adviserMode.isOffered && this.clickCounter() >= TAPS_UNTIL_ADVISER_MODE;
    return [
      {
        id: 'eMailPresetId',
        label: this.texts.presetEMail,
        control: eMailPreset,
        isShown: !this.isBrowser,
        change: isOn => this.changeEMailPreset(isOn),
      },
      {
        id: 'biometricLoginPresetId',
        label: this.labels.presetBiometriclabel,
        control: biometricLoginPreset,
        isShown: !this.isBrowser && this.hasBiometrics,
        change: isOn => this.changeBiometricLogin(isOn),
      },
      {
        id: 'automaticBarcodePresetId',
        label: this.texts.presetAutomaticBarcode,
        control: automaticBarcodePreset,
        isShown: this.submissionEnabled,
        change: isOn => this.changeBarcodeDetection(isOn),
      },
      {
        id: 'autoSnappingPresetId',
        label: this.texts.presetAutoSnapping,
        control: autoSnappingPreset,
        isShown: this.submissionEnabled,
        change: isOn => this.changeAutoSnapping(isOn),
      },
      {
        id: 'vBSubmissionPresetId',
        label: this.texts.presetVBSubmission,
        control: vBSubmissionPreset,
        isShown: isRevealed || this.adviserMode.isOn(),
        // The code's control is passed along, so adviser mode can work with the code while it is
        // being entered.
        change: isOn => this.adviserMode.change(isOn, this.presetsForm.controls.vBCode),
      },
    ];
  }

  private changeEMailPreset(isOn: boolean): void {
    this.trackSwitch('ShowEmail', isOn);
    this.store.dispatch(new App.SetEMailPreset(isOn));
  }

  private changeAutoSnapping(isOn: boolean): void {
    this.trackSwitch('AutoSnapping', isOn);
    this.store.dispatch(new App.SetAutoSnapping(isOn));
  }

  /** The phone asks for finger or face. When it gets neither, the switch goes back. */
  private async changeBiometricLogin(isOn: boolean): Promise<void> {
    // Tracked before the phone asks, so this records what the user wanted, not whether it
    // succeeded.
    this.trackSwitch('Biometric', isOn);
    // Whoever has switched it off again while the phone was asking wants no password kept.
    if (isOn && (await this.keepPassword()) && this.presetsForm.controls.biometricLoginPreset.value) {
      // Reached only after the password has been kept, for the same visit, and with the switch
      // still on.
      this.store.dispatch(new App.SetBiometricLoginPreset(true));
    } else {
      // Covers switching off, a refused prompt, a sign-out meanwhile and a change of mind. With
      // `isOn` false, the check above stops at once and the phone does not ask.
      await this.biometrics.switchOffBiometric();
    }
  }

  /** False also when somebody has signed out meanwhile. */
  private async keepPassword(): Promise<boolean> {
    // Must start before the wait: a visit started afterwards could not tell that the user had
    // changed in between.
    const visit = this.dataOwner.startVisit();
    const isKept = await this.biometrics.setPassword(this.store.selectSnapshot(UserState.password), this.labels);
    return isKept && visit.isCurrent();
  }

  /** The new setting holds while the question is open, and stays only when the user answers "Ja". */
  private async changeBarcodeDetection(isOn: boolean): Promise<void> {
    this.trackSwitch('AutomaticBarcode', isOn);
    const { warningBarcodeOnHeadline, warningBarcodeOn, warningBarcodeOffHeadline, warningBarcodeOff } = this.texts;
    const [title, text] = isOn ? [warningBarcodeOnHeadline, warningBarcodeOn] : [warningBarcodeOffHeadline, warningBarcodeOff];
    // Not awaited here, so the actions below run while the question is open; the answer is picked
    // up after them.
    const answer = this.toaster.ask(title, text, `${SetupPage.COMPONENT_NAME}.AcceptBarcodeWarning`);
    this.store.dispatch([
      new App.SetReenableAutomaticBarcodeHandling(false), // first, else start-up's check would switch it on again
      new App.SetAutomaticBarcodeHandling(isOn),
      new SetReceiptTypeToRecord(),
    ]);
    // Anything but "yes" takes the setting back. Switched on and then declined: the app state goes
    // to true, then to false, and the form follows to false so that the switch agrees.
    if ((await answer) !== 'yes') {
      this.store.dispatch([new App.SetAutomaticBarcodeHandling(!isOn), new Setup.PreAllocateAutomaticBarcodePresetInSetupForm(!isOn)]);
    }
  }

  /**
   * Builds names such as "SetupPage.ShowEmail.On".
   */
  private trackSwitch(name: string, isOn: boolean): void {
    this.webtrekk.trackAction(`${SetupPage.COMPONENT_NAME}.${name}.${isOn ? 'On' : 'Off'}`);
  }
}
