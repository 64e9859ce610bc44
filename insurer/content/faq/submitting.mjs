// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * These three stand at the end of both lists. The app has five questions of its own and the web
 * has one, so the first shared answer is number 6 in the app and number 2 on the web. The wording
 * must not assume that the reader is holding the phone.
 */
const shared = [
  {
    question: 'Welche Dokumente kann ich senden?',
    answer: `
      <p>Sie können uns alles senden, was Sie sonst per Post schicken würden: Rechnungen, Rezepte, Heil- und Kostenpläne, Atteste oder ausgefüllte Formulare.</p>
      <p>Unterlagen, die zusammengehören, senden Sie bitte auch zusammen. Das gilt zum Beispiel für ein Rezept und die Rechnung dazu.</p>`,
  },
  {
    question: 'Muss ich die Originale aufbewahren?',
    answer: `
      <p>Bitte bewahren Sie die Originale auf, bis Ihre Leistungsabrechnung da ist. In seltenen Fällen fragen wir noch einmal danach.</p>`,
  },
  {
    question: 'Sie haben eine Rückfrage zu meinen Dokumenten. Was soll ich tun?',
    answer: `
      <p>Öffnen Sie im Postfach den markierten Eintrag. Dort sehen Sie, welche Seiten betroffen sind und was uns fehlt. Meist genügt ein neues Foto.</p>
      <p>Haben Sie die Dokumente schon noch einmal gesendet? Dann können Sie die Rückfrage schließen.</p>`,
  },
];

/**
 * Sending is described step by step here, so the labels quoted in the steps have to follow the app
 * when its buttons change. The limits of 30 pages and 4,3 MB are plain text with a German decimal
 * comma, and both apply at once: 10 pages of 5 MB together are already too much. The last own
 * answer relies on unsent documents staying in the app under “Ausgang”.
 */
export const app = [
  {
    question: 'Wie sende ich eine Rechnung?',
    answer: `
      <ol>
        <li>Tippen Sie unten auf das Plus-Symbol.</li>
        <li>Wählen Sie Vertrag und Person aus.</li>
        <li>Fotografieren Sie alle Seiten, scannen Sie die Barcodes oder wählen Sie ein PDF.</li>
        <li>Prüfen Sie die Seiten und tippen Sie auf „Dokumente absenden“.</li>
      </ol>`,
  },
  {
    question: 'Wie gelingen gute Fotos?',
    answer: `
      <ul>
        <li>Legen Sie das Blatt auf einen dunklen, glatten Untergrund.</li>
        <li>Sorgen Sie für helles Licht ohne Schatten.</li>
        <li>Streichen Sie Knicke und Falten glatt.</li>
        <li>Halten Sie das Handy gerade über das Blatt.</li>
      </ul>
      ${infoBox('Tipp', 'Sehen Sie sich jede Seite vor dem Senden noch einmal groß an. Können Sie alles lesen, können wir es auch.')}`,
  },
  {
    question: 'Was sind die Barcodes eA und eP?',
    answer: `
      <p>Viele Arztrechnungen tragen zwei quadratische Codes. Darin stehen alle Angaben der Rechnung. Scannen Sie beide, dann müssen Sie die Rechnung nicht mehr fotografieren.</p>
      <p>Manche Codes können wir nicht verarbeiten. Die App sagt es Ihnen gleich, und Sie fotografieren die Seiten wie gewohnt.</p>`,
  },
  {
    question: 'Wie viele Seiten kann ich auf einmal senden?',
    answer: `
      <p>Bis zu 30 Seiten mit zusammen höchstens 4,3 MB. Haben Sie mehr, senden Sie die Dokumente bitte nacheinander.</p>`,
  },
  {
    question: 'Das Senden hat nicht geklappt. Ist jetzt alles weg?',
    answer: `
      <p>Nein. Ihre Dokumente bleiben in der App gespeichert. Sie finden sie im Postfach unter „Ausgang“. Dort können Sie das Senden wiederholen, sobald Sie wieder Netz haben.</p>`,
  },
  ...shared,
];

/**
 * Asks the same first question as the app list but answers it differently: it leads to the phone
 * for taking photos and keeps the web for following the progress. Moving the question into the
 * shared answers would lose that difference.
 */
export const web = [
  {
    question: 'Wie sende ich eine Rechnung?',
    answer: `
      <p>Am einfachsten geht es mit der Heltrava auf Ihrem Smartphone: Rechnung fotografieren, Person auswählen, absenden.</p>
      <p>Im Webpostfach sehen Sie danach unter „Ausgang“, wie weit wir mit der Bearbeitung sind.</p>`,
  },
  ...shared,
];
