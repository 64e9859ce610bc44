import { deploymentSettings } from '../config/deployment-settings';
import { layOver } from './lay-over';
import { accountTexts } from './table/account';
import { appWideTexts } from './table/app-wide';
import { certificateTexts } from './table/certificates';
import { contractTexts } from './table/contracts';
import { healthTexts } from './table/health';
import { homeTexts } from './table/home';
import { infoSliderTexts } from './table/info-sliders';
import { loginTexts } from './table/login';
import { menuTexts } from './table/menu';
import { postboxTexts } from './table/postbox';
import { recordingTexts } from './table/recording';
import { startUpTexts } from './table/start-up';
import { supportTexts } from './table/support';
import { timelineTexts } from './table/timeline';

const wording = {
  ...appWideTexts,
  ...startUpTexts,
  ...loginTexts,
  ...accountTexts,
  ...recordingTexts,
  ...timelineTexts,
  ...postboxTexts,
  ...contractTexts,
  ...certificateTexts,
  ...menuTexts,
  ...supportTexts,
  ...homeTexts,
  ...healthTexts,
  ...infoSliderTexts,
};

/**
 * Every German text of the app but the error texts, section by section. The web, mail and postal addresses, phone
 * numbers and ids of partner apps come from the settings of the deployment, under the same keys.
 */
export const TEXT_TABLE = layOver(wording, deploymentSettings.texts);

/**
 * What the app reads, and never changes. Read an entry here where it is a record or a list, or where it is joined
 * with other text: `getText` and `translate` cut off the blank at its end.
 */
export const TEXTS: Readonly<typeof TEXT_TABLE> = { ...TEXT_TABLE };

export { SECURE_STORAGE_NAME } from '../../device/secure-store';
