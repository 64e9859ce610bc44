// @ts-check
import { article, collection } from './nodes.mjs';
import { pictureUri } from './pictures.mjs';

/**
 * Notices that pop up over the app after a login. The app shows the first that it finds: the one for its version, the one
 * for all versions, or the closable one. The first two cannot be hidden and come back at every login, so the insurer shows
 * them only while there is something to announce.
 * @typedef {'version' | 'all' | 'closable' | 'none'} Announced
 */

const PLATFORMS = ['android', 'ios', 'browser'];

/** @param {string} name */
const background = name => [{ name, title: 'background', alt: '', data: { uri: pictureUri(`illustrations/${name}`) } }];

const versionNotice = article({
  name: 'stoerer-version',
  title: 'Neu in dieser Version',
  text: `
    <ul>
      <li>Rechnungen senden Sie jetzt noch schneller.</li>
      <li>Im Postfach sehen Sie Dokumente und Antworten zusammen in einem Eintrag.</li>
      <li>Wir haben kleinere Fehler behoben.</li>
    </ul>`,
  pictures: background('add-document'),
});

const noticeForAll = article({
  name: 'stoerer-all',
  title: 'Wir sind zurzeit schwer erreichbar',
  text: `
    <p>Wegen einer Störung erreichen Sie uns heute telefonisch nur eingeschränkt. Ihre Dokumente können Sie wie gewohnt senden.</p>
    <p>Bitte versuchen Sie es morgen noch einmal. Vielen Dank für Ihr Verständnis.</p>`,
});

const quickLogin = {
  title: 'Schneller angemeldet',
  text: `
    <p>Melden Sie sich mit Fingerabdruck oder Gesicht an, statt jedes Mal Ihr Passwort einzugeben.</p>
    <p>Sie finden den Schalter im Menü in den Voreinstellungen.</p>`,
  pictures: background('lock'),
};

const closableNotices = {
  android: article({ ...quickLogin, name: 'stoerer-schnelle-anmeldung-android' }),
  ios: article({ ...quickLogin, name: 'stoerer-schnelle-anmeldung-ios' }),
  browser: article({
    name: 'stoerer-post-am-computer',
    title: 'Ihre Post am Computer',
    text: `
      <p>Im Webpostfach lesen und speichern Sie Ihre Dokumente bequem am großen Bildschirm.</p>
      <p>Rechnungen senden Sie am einfachsten mit der Heltrava auf Ihrem Smartphone.</p>`,
    pictures: background('mail-positive'),
  }),
};

const filterHint = article({
  name: 'stoerer-postfach-filter',
  title: 'Schneller finden, was Sie suchen',
  text: `
    <p>Mit den Filtern zeigen Sie im Postfach nur das an, was Sie gerade brauchen, zum Beispiel alle Leistungsabrechnungen einer Person.</p>
    <p>Tippen Sie dazu oben auf das Filtersymbol.</p>`,
  pictures: background('inbox'),
});

export const articles = {
  'stoerer/stoerer-postfach-filter': filterHint,
  ...Object.fromEntries(Object.values(closableNotices).map(notice => [`stoerer/${notice.name}`, notice])),
};

export const collections = Object.fromEntries(
  Object.entries(closableNotices).map(([platform, notice]) => {
    const name = `${platform}-schliessbare-stoerer`;
    return [`stoerer/${name}`, collection(name, 'Schließbare Hinweise', [notice])];
  }),
);

const ANNOUNCEMENT = new RegExp(`^stoerer--stoerer-(${PLATFORMS.join('|')})-(all|\\d[\\w-]*)$`);

/** The notice that is shown on every login while it is announced. @param {string} id @param {Announced} announced */
export function readAnnouncement(id, announced) {
  const audience = id.match(ANNOUNCEMENT)?.[2];
  if (!audience) return undefined;
  if (audience === 'all') return announced === 'all' ? noticeForAll : null;
  return announced === 'version' ? versionNotice : null;
}
