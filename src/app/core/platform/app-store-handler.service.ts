import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppLauncher } from '../../device/other-apps/app-launcher';
import { WebtrekkService } from '../analytics/webtrekk.service';
import { SessionState } from '../session-state/session.state';
import { TEXTS } from '../texts/text-table';
import { DeviceInfoWrapperService } from './device-info-wrapper.service';
import { UrlOpenerService } from './url-opener.service';

/** An app of the maker or of a partner, as the text table names it. */
export type AppStoreKey = keyof typeof TEXTS.appStore;

interface AppStoreData {
  /** What the launcher opens: the package id on Android, the app's own address elsewhere. */
  appUrl: string;
  storeUrl: string;
}

/** Starts other apps, or leads to their store page where they are not installed. */
@Injectable({ providedIn: 'root' })
export class AppStoreHandlerService {
  static readonly COMPONENT_NAME = 'AppStoreHandlerService';

  private readonly store = inject(Store);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly launcher = inject(AppLauncher);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly webtrekk = inject(WebtrekkService);

  /** A browser can neither start nor install an app: there its web page opens, or its store page when it has none. */
  async startAppOrGotoAppStore(key: AppStoreKey, webUrl = ''): Promise<void> {
    const { storeUrl } = await this.getAppStoreData(key);
    const isWebPageBetter = webUrl && (await this.deviceInfo.isBrowser());
    await this.startAppOrOpenUrl(key, isWebPageBetter ? webUrl : storeUrl);
  }

  async startAppOrOpenUrl(key: AppStoreKey, url: string): Promise<void> {
    if (await this.isAppInstalled(key)) {
      await this.launcher.open((await this.getAppStoreData(key)).appUrl);
    } else {
      await this.urlOpener.openInExternalBrowser(url);
    }
  }

  async startApp(key: AppStoreKey): Promise<void> {
    if (await this.isAppInstalled(key)) {
      await this.launcher.open((await this.getAppStoreData(key)).appUrl);
    }
  }

  async isAppInstalled(key: AppStoreKey): Promise<boolean> {
    return !(await this.deviceInfo.isBrowser()) && this.launcher.canOpen((await this.getAppStoreData(key)).appUrl);
  }

  /** Opens this app's own store page. */
  async goToAppStore(): Promise<void> {
    if (await this.deviceInfo.isBrowser()) {
      return;
    }
    const platform = (await this.deviceInfo.isAndroid()) ? 'Android' : 'IOS';
    if (this.webtrekk.isInitialized()) {
      this.webtrekk.trackAction(`${AppStoreHandlerService.COMPONENT_NAME}.AppStore.${platform}`);
    }
    const downloadUrl = this.store.selectSnapshot(SessionState.getAppVersionCheckResult)?.downloadURL;
    if (downloadUrl) {
      await this.urlOpener.openInExternalBrowser(downloadUrl);
    }
  }

  async getAppStoreData(key: AppStoreKey): Promise<AppStoreData> {
    const entry = TEXTS.appStore[key];
    return (await this.deviceInfo.isAndroid())
      ? { appUrl: entry.appId_Android, storeUrl: entry.storeId_Android }
      : { appUrl: entry.appId_IOS, storeUrl: entry.storeId_IOS };
  }
}
