/** What can be chosen about the phone that the preview plays. */
export interface PreviewSettings {
  platform: 'android' | 'ios';
  biometrics: 'finger' | 'face' | 'none';
  screenLock: boolean;
  /** Bytes */
  freeDiskSpace: number;
  /** Package ids or addresses of the installed partner apps. */
  apps: string[];
  /** Whether the component of the health record is part of the app. */
  healthRecord: boolean;
}

const STORAGE_KEY = 'heltravaPreview';

const DEFAULTS: PreviewSettings = {
  platform: 'android',
  biometrics: 'finger',
  screenLock: true,
  freeDiskSpace: 8_000_000_000,
  apps: [],
  healthRecord: true,
};

/** `?device=ios` and `?device=android` in the page's address choose the platform from now on. */
export function readPreviewSettings(): PreviewSettings {
  const device = new URLSearchParams(location.search).get('device');
  if (device === 'ios' || device === 'android') {
    changePreviewSettings({ platform: device });
  }
  return { ...DEFAULTS, ...JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}') };
}

export function changePreviewSettings(changes: Partial<PreviewSettings>): void {
  const former = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}');
  localStorage.setItem(STORAGE_KEY, JSON.stringify({ ...former, ...changes }));
}
