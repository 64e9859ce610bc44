import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { SecureStore } from '../../device/secure-store';
import { Logger } from '../logging/logger';
import { PersistenceService } from '../storage/persistence.service';
import { WriteQueue } from '../storage/write-queue';
import * as App from './app.actions';
import { AppStateModel } from './app.model';

type Context = StateContext<AppStateModel>;

export const APP_STATE_KEY = 'app';
const ACCESS_KEY_ENTRY = 'vBAccessKey';

/**
 * What belongs to a person, not to the installation. Not here: the settings of the device's camera and of the
 * remembered address, the notices for new customers, and `eMail`, which every login sets before it asks the gateway.
 */
const NO_USER: Partial<AppStateModel> = {
  deviceRegisteredWithBackend: false,
  userClearName: '',
  hiddenHints: undefined,
  biometricLoginPreset: false,
  unlockCodeRequested: false,
  unlockCodeEMail: undefined,
  userRoles: [],
  electronicHealthRecordStatus: undefined,
  readNews: [],
  userIsVB: false,
  vBAccessKey: undefined,
  ignoreFlatrateBenefitHint: [],
  ignoreWebpostfachNavigationHint: false,
};
const NO_NEWS: string[] = [];
const NOBODY: Record<string, string> = {};

@State<AppStateModel>({
  name: APP_STATE_KEY,
  defaults: {
    userRegisteredWithBackend: false,
    deviceRegisteredWithBackend: false,
    deviceId: '',
    pushToken: '',
    eMail: '',
    userClearName: '',
    eMailPreset: true,
    biometricLoginPreset: false,
    unlockCodeRequested: false,
    userRoles: [],
    automaticBarcodeHandling: true,
    reenableAutomaticBarcodeHandling: true,
    autoSnapping: false,
    insurance1x1MarkerState: false,
    readNews: [],
    userIsVB: false,
    ignoreFlatrateBenefitHint: [],
    ignoreWebpostfachNavigationHint: false,
  },
})
@Injectable()
export class AppState {
  static readonly COMPONENT_NAME = 'AppState';

  private readonly logger = inject(Logger);
  private readonly persistence = inject(PersistenceService);
  private readonly secureStore = inject(SecureStore);
  private readonly accessKeyWrites = new WriteQueue();
  /** Only a changed code is written: a load that could not read it must not remove it. */
  private accessKeyChanged = false;

  /** Entries of another owner are neither shown nor sent; an entry without owner belongs to whoever signs in next. */
  @Selector() static dataOwner(state: AppStateModel) {
    return state.dataOwner;
  }
  @Selector() static ownerEMail(state: AppStateModel) {
    return state.ownerEMail;
  }
  @Selector() static knownPeople(state: AppStateModel) {
    return state.knownPeople ?? NOBODY;
  }
  @Selector() static userRegistered(state: AppStateModel) {
    return state.userRegisteredWithBackend;
  }
  @Selector() static deviceRegisteredWithBackend(state: AppStateModel) {
    return state.deviceRegisteredWithBackend;
  }
  @Selector() static deviceId(state: AppStateModel) {
    return state.deviceId;
  }
  @Selector() static pushToken(state: AppStateModel) {
    return state.pushToken;
  }
  @Selector() static eMail(state: AppStateModel) {
    return state.eMail;
  }
  @Selector() static userClearName(state: AppStateModel) {
    return state.userClearName;
  }
  @Selector() static hiddenHints(state: AppStateModel) {
    return state.hiddenHints;
  }
  @Selector() static isEMailPreset(state: AppStateModel) {
    return state.eMailPreset;
  }
  @Selector() static isBiometricLoginPreset(state: AppStateModel) {
    return state.biometricLoginPreset;
  }
  @Selector() static unlockCodeRequested(state: AppStateModel) {
    return state.unlockCodeRequested;
  }
  /** Nothing when no code is to be entered. */
  @Selector() static unlockCodeEMail(state: AppStateModel) {
    return state.unlockCodeRequested ? state.unlockCodeEMail : undefined;
  }
  @Selector() static userRoles(state: AppStateModel) {
    return state.userRoles;
  }
  @Selector() static isUserPKV(state: AppStateModel) {
    return !!state.userRoles?.includes('PKV');
  }
  /** A customer of a company scheme only. */
  @Selector() static isUserBKV(state: AppStateModel) {
    return !!state.userRoles?.includes('BKV') && !state.userRoles.includes('PKV');
  }
  @Selector() static electronicHealthRecordStatus(state: AppStateModel) {
    return state.electronicHealthRecordStatus;
  }
  @Selector() static isFullCoverage(state: AppStateModel) {
    return state.electronicHealthRecordStatus?.electronicHealthPermission === true;
  }
  @Selector() static isEgaRegistered(state: AppStateModel) {
    return state.electronicHealthRecordStatus?.electronicHealthRecord === true;
  }
  @Selector() static isAutomaticBarcodeHandling(state: AppStateModel) {
    return state.automaticBarcodeHandling;
  }
  /** Records of older versions lack this flag and the next two. */
  @Selector() static isReenableAutomaticBarcodeHandling(state: AppStateModel) {
    return state.reenableAutomaticBarcodeHandling ?? true;
  }
  @Selector() static isAutoSnapping(state: AppStateModel) {
    return state.autoSnapping === true;
  }
  @Selector() static insurance1x1MarkerState(state: AppStateModel) {
    return state.insurance1x1MarkerState ?? true;
  }
  /** Three values: the tab page treats a missing one differently from false. */
  @Selector() static isShowHowTo(state: AppStateModel) {
    return state.showHowTo;
  }
  @Selector() static getReadNews(state: AppStateModel) {
    return state.readNews ?? NO_NEWS;
  }
  @Selector() static userIsVB(state: AppStateModel) {
    return state.userIsVB;
  }
  @Selector() static getVBAccessKey(state: AppStateModel) {
    return state.vBAccessKey || undefined;
  }
  @Selector() static getIgnoreFlatrateBenefitHints(state: AppStateModel) {
    return state.ignoreFlatrateBenefitHint;
  }
  @Selector() static isIgnoreWebpostfachNavigationHint(state: AppStateModel) {
    return state.ignoreWebpostfachNavigationHint;
  }

  /** Actions whose payload fields bear the names of the state's fields. */
  @Action([
    App.SetDeviceId,
    App.SetPushToken,
    App.SetEMailPreset,
    App.SetBiometricLoginPreset,
    App.SetUserRoles,
    App.SetElectronicHealthRecordStatus,
    App.SetAutomaticBarcodeHandling,
    App.SetReenableAutomaticBarcodeHandling,
    App.SetAutoSnapping,
    App.SetShowHowTo,
    App.SetUserIsVB,
    App.SetDataOwner,
    App.SetKnownPeople,
  ])
  storePayload(context: Context, payload: Partial<AppStateModel>) {
    return this.change(context, { ...payload });
  }

  @Action(App.SetUserRegistered) setUserRegistered(context: Context) {
    return this.change(context, { userRegisteredWithBackend: true });
  }
  @Action(App.SetDeviceRegisteredWithBackend)
  setDeviceRegistered(context: Context, { deviceRegistered }: App.SetDeviceRegisteredWithBackend) {
    return this.change(context, { deviceRegisteredWithBackend: deviceRegistered });
  }
  @Action(App.SetEMailAndUserClearName)
  setEMailAndUserClearName(context: Context, { email, clearName }: App.SetEMailAndUserClearName) {
    return this.change(context, clearName ? { eMail: email, userClearName: clearName } : { eMail: email });
  }
  @Action(App.SetUserClearName) setUserClearName(context: Context, { clearName }: App.SetUserClearName) {
    return this.change(context, { userClearName: clearName });
  }
  @Action(App.SetUnlockCodeRequested) setUnlockCodeRequested(context: Context, { requested, eMail }: App.SetUnlockCodeRequested) {
    return this.change(context, { unlockCodeRequested: requested, unlockCodeEMail: eMail });
  }
  @Action(App.SetInsurance1x1MarkerState) setMarkerState(context: Context, { markerState }: App.SetInsurance1x1MarkerState) {
    return this.change(context, { insurance1x1MarkerState: markerState });
  }
  @Action(App.SetReadNews) setReadNews(context: Context, { readNewsIds }: App.SetReadNews) {
    return this.change(context, { readNews: readNewsIds });
  }
  @Action(App.SetIgnoreWebpostfachNavigationHint)
  setIgnoreNavigationHint(context: Context, { value }: App.SetIgnoreWebpostfachNavigationHint) {
    return this.change(context, { ignoreWebpostfachNavigationHint: value });
  }
  @Action(App.SetVBAccessKey) setVBAccessKey(context: Context, { vBAccessKey }: App.SetVBAccessKey) {
    this.accessKeyChanged = true;
    return this.change(context, { vBAccessKey });
  }
  @Action(App.AddHiddenHint) addHiddenHint(context: Context, { hiddenHint }: App.AddHiddenHint) {
    return this.change(context, { hiddenHints: [hiddenHint, ...(context.getState().hiddenHints ?? [])] });
  }
  @Action(App.SetIgnoreFlatrateBenefitHint)
  ignoreFlatrateBenefitHint(context: Context, { contract, person }: App.SetIgnoreFlatrateBenefitHint) {
    const entry = `${new Date().getFullYear()};${contract};${person}`;
    const entries = context.getState().ignoreFlatrateBenefitHint ?? [];
    return this.change(context, { ignoreFlatrateBenefitHint: entries.includes(entry) ? entries : [...entries, entry] });
  }

  /** Reaches the storage with the next action that saves, as does the reset below. */
  @Action(App.RemoveHiddenHint) removeHiddenHint(context: Context, { hiddenHint }: App.RemoveHiddenHint) {
    const { hiddenHints } = context.getState();
    if (hiddenHints) {
      context.patchState({ hiddenHints: hiddenHints.filter(hint => hint !== hiddenHint) });
    }
  }
  @Action(App.ResetAppState) resetAppState(context: Context) {
    context.patchState({ userRegisteredWithBackend: false, deviceId: '', pushToken: '', hiddenHints: undefined });
  }

  @Action(App.ForgetUser) forgetUser(context: Context) {
    this.accessKeyChanged = true;
    return this.change(context, NO_USER);
  }
  @Action(App.ForgetNameOfStranger) forgetNameOfStranger(context: Context) {
    return this.change(context, { userClearName: '' });
  }
  @Action(App.RenameDataOwner) renameDataOwner(context: Context, { dataOwner, ownerEMail }: App.RenameDataOwner) {
    return this.change(context, { dataOwner, ownerEMail });
  }

  @Action(App.SaveAppState) saveAppState(context: Context) {
    const { vBAccessKey, ...record } = context.getState();
    void this.persistence.saveState(APP_STATE_KEY, record, AppState.COMPONENT_NAME);
    if (this.accessKeyChanged) {
      this.accessKeyChanged = false;
      void this.accessKeyWrites.add(() => this.storeAccessKey(vBAccessKey));
    }
  }

  @Action(App.LoadAppState) async loadAppState(context: Context) {
    const record = await this.persistence.loadState<AppStateModel>(APP_STATE_KEY, AppState.COMPONENT_NAME);
    if (!record) {
      return;
    }
    // An older version kept the code in the plain record: the next save moves it.
    this.accessKeyChanged ||= !!record.vBAccessKey;
    const vBAccessKey = record.vBAccessKey ?? context.getState().vBAccessKey;
    // Every login works with these two. The other missing fields stay so: their selectors know what that means.
    const eMail = record.eMail ?? '';
    // Older versions kept the address of the code only as that of the last login, which the next one replaces.
    const unlockCodeEMail = record.unlockCodeEMail ?? (record.unlockCodeRequested ? eMail : undefined);
    context.setState({ ...record, eMail, userClearName: record.userClearName ?? '', unlockCodeEMail, vBAccessKey });
    // Secure stores outlive a deleted app: a code found outside the adviser mode belongs to a former installation.
    if (!vBAccessKey && !this.accessKeyChanged && record.userIsVB !== false) {
      await this.loadAccessKey(context);
    }
  }

  private change(context: Context, values: Partial<AppStateModel>) {
    context.patchState(values);
    return context.dispatch(new App.SaveAppState());
  }

  private async storeAccessKey(accessKey: string | undefined): Promise<void> {
    try {
      if (await this.secureStore.isAvailable()) {
        await (accessKey ? this.secureStore.set(ACCESS_KEY_ENTRY, accessKey) : this.secureStore.remove(ACCESS_KEY_ENTRY));
      }
    } catch (error) {
      this.accessKeyChanged = true;
      this.logger.log(AppState.COMPONENT_NAME, 'Error while saving the access key', error);
    }
  }

  /**
   * Without the code there is no adviser mode: what an adviser sends for customers would count as the adviser's own
   * documents. A browser, which has no secure store, forgets the code with every run.
   */
  private async loadAccessKey(context: Context): Promise<void> {
    try {
      const vBAccessKey = (await this.secureStore.isAvailable()) ? await this.secureStore.get(ACCESS_KEY_ENTRY) : undefined;
      context.patchState(!vBAccessKey && context.getState().userIsVB ? { userIsVB: false } : { vBAccessKey });
    } catch (error) {
      this.logger.log(AppState.COMPONENT_NAME, 'Error while reading the access key', error);
    }
  }
}
