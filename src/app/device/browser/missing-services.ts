import { Injectable } from '@angular/core';
import { BiometricSecretStore } from '../biometric-secret-store';
import { FileOpener } from '../files/file-opener';
import { FileSystem } from '../files/file-system';
import { ShareSheet } from '../files/share-sheet';
import { Keyboard } from '../keyboard';
import { AppLauncher } from '../other-apps/app-launcher';
import { AppRating } from '../other-apps/app-rating';
import { HealthRecord } from '../other-apps/health-record';
import { PushMessages } from '../push-messages';
import { SecureStore } from '../secure-store';
import { ServerTrust } from '../server-trust';
import { notAvailable } from './not-available';

const no = () => false;

@Injectable()
export class MissingSecureStore extends SecureStore {
  isAvailable = async () => false;
  get = notAvailable;
  set = notAvailable;
  remove = notAvailable;
}

@Injectable()
export class MissingBiometricSecretStore extends BiometricSecretStore {
  getAvailableKind = notAvailable;
  register = notAvailable;
  load = notAvailable;
}

@Injectable()
export class MissingPushMessages extends PushMessages {
  isAvailable = no;
  requestPermission = notAvailable;
  register = notAvailable;
  listen = notAvailable;
}

@Injectable()
export class MissingFileSystem extends FileSystem {
  isAvailable = no;
  readFile = notAvailable;
  writeFile = notAvailable;
  deleteFile = notAvailable;
  rename = notAvailable;
  getUri = notAvailable;
  stat = notAvailable;
  readdir = notAvailable;
  getDiskSpace = notAvailable;
  toLoadableUrl = (uri: string) => uri;
}

@Injectable()
export class MissingFileOpener extends FileOpener {
  open = notAvailable;
}

@Injectable()
export class MissingShareSheet extends ShareSheet {
  share = notAvailable;
}

@Injectable()
export class MissingKeyboard extends Keyboard {
  hide = notAvailable;
  setAccessoryBarVisible = notAvailable;
  setLightStyle = notAvailable;
  setScrollingEnabled = notAvailable;
}

@Injectable()
export class MissingServerTrust extends ServerTrust {
  setMode = notAvailable;
}

@Injectable()
export class MissingAppLauncher extends AppLauncher {
  canOpen = async () => false;
  open = notAvailable;
}

@Injectable()
export class MissingAppRating extends AppRating {
  isAvailable = no;
  requestReview = notAvailable;
}

@Injectable()
export class MissingHealthRecord extends HealthRecord {
  startEga = notAvailable;
  setConsentToken = notAvailable;
  addListener = notAvailable;
}
