// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * Both lists below spread these answers in at their end. Each list has four questions of its own
 * before them, so the three come out as numbers 5 to 7 on either page: the one on changing the
 * e-mail address is `faqsupport/001-start-faq-5` and `faqsupportwebpostfach/001-start-faq-5`. An
 * own question added to only one list shifts the numbers there. The 21 days for taking back a
 * deletion are plain text.
 */
const shared = [
  {
    question: 'Wie ändere ich meine E-Mail-Adresse oder mein Passwort?',
    answer: `
      <p>Öffnen Sie das Menü oben rechts und tippen Sie auf „Benutzerkonto“. Dort finden Sie „E-Mail-Adresse ändern“ und „Passwort ändern“.</p>
      <p>Mit der neuen E-Mail-Adresse melden Sie sich danach in der Heltrava und im Webpostfach an.</p>`,
  },
  {
    question: 'Sind meine Daten sicher?',
    answer: `
      <p>Ja. Ihre Daten übertragen wir immer verschlüsselt. Unterlagen wie Leistungsabrechnungen sehen Sie erst, wenn Sie Ihre Registrierung mit dem Freischaltcode abgeschlossen haben.</p>
      ${infoBox('So helfen Sie mit', 'Geben Sie Ihr Passwort nie weiter. Wir fragen Sie weder am Telefon noch per E-Mail danach.')}`,
  },
  {
    question: 'Was passiert, wenn ich mein Benutzerkonto lösche?',
    answer: `
      <p>Nach dem Löschen können Sie noch 21 Tage auf Ihr Konto zugreifen. So lange können Sie es sich auch anders überlegen: Ein Tipp auf „Löschen abbrechen“ genügt.</p>
      <p>Speichern Sie in dieser Zeit bitte alle Dokumente, die Sie noch brauchen. Ihr Versicherungsschutz bleibt unverändert.</p>`,
  },
];

/**
 * The question about a forgotten password is worded as in the web list, but the answer is another:
 * here the app itself sends the code for a new password. That is why it is kept out of the shared
 * answers. The hint on a freshly installed app belongs to this answer too, since it sends such
 * customers to support and not through the reset.
 */
export const app = [
  {
    question: 'Was kann ich mit der Heltrava erledigen?',
    answer: `
      <ul>
        <li>Rechnungen und andere Dokumente senden</li>
        <li>den Stand Ihrer Erstattung ansehen</li>
        <li>Post von uns digital empfangen</li>
        <li>Verträge, Tarife und Leistungen nachlesen</li>
        <li>Bescheinigungen anfordern</li>
        <li>Adresse und Namen ändern</li>
      </ul>
      <p>Am Computer nutzen Sie dafür unser Webpostfach. Sie melden sich dort mit denselben Zugangsdaten an.</p>`,
  },
  {
    question: 'Ich habe mein Passwort vergessen. Was nun?',
    answer: `
      <p>Tippen Sie bei der Anmeldung auf „Passwort vergessen?“. Wir senden Ihnen einen Sicherheitscode per E-Mail. Mit diesem Code vergeben Sie ein neues Passwort.</p>
      <p>Haben Sie die App gerade erst installiert? Dann hilft Ihnen unser App-Support weiter.</p>`,
  },
  {
    question: 'Wie melde ich mich mit Fingerabdruck oder Gesicht an?',
    answer: `
      <p>Öffnen Sie das Menü und dort die Voreinstellungen. Schalten Sie die Anmeldung mit Fingerabdruck oder Gesicht ein und bestätigen Sie einmal mit Ihrem Passwort.</p>
      <p>Sie sehen den Schalter nicht? Dann richten Sie den Fingerabdruck oder die Gesichtserkennung bitte zuerst in den Einstellungen Ihres Geräts ein.</p>`,
  },
  {
    question: 'Kann ich die App auf mehreren Geräten nutzen?',
    answer: `
      <p>Ja. Installieren Sie die Heltrava auf dem zweiten Gerät und melden Sie sich wie gewohnt an. Zur Sicherheit senden wir Ihnen dabei einen Bestätigungscode per E-Mail.</p>`,
  },
  ...shared,
];

/**
 * These answers speak of things that hold in the browser only: a code at each sign-in, the end of
 * the session after 15 minutes without input, and the browser buttons that sign the customer out.
 * The password answer leads to the app, because it cannot be reset here. The minutes are written
 * into the text, so a different limit has to be carried over by hand.
 */
export const web = [
  {
    question: 'Was ist der Unterschied zwischen Webpostfach und App?',
    answer: `
      <p>Im Webpostfach lesen und speichern Sie Ihre Post am Computer. Auch Ihre Verträge und Bescheinigungen finden Sie hier.</p>
      <p>Zum Fotografieren von Rechnungen nutzen Sie bitte die Heltrava auf Ihrem Smartphone. Die Zugangsdaten sind dieselben.</p>`,
  },
  {
    question: 'Warum brauche ich bei jeder Anmeldung einen Code?',
    answer: `
      <p>Ihr Computer kann auch von anderen genutzt werden. Deshalb prüfen wir bei jeder Anmeldung, ob Sie es wirklich sind. Den Code senden wir an Ihre E-Mail-Adresse.</p>
      ${infoBox('Kein Code angekommen?', 'Sehen Sie bitte auch im Spam-Ordner nach. Nach Ablauf der angezeigten Zeit können Sie einen neuen Code anfordern.')}`,
  },
  {
    question: 'Ich habe mein Passwort vergessen. Was nun?',
    answer: `
      <p>Im Webpostfach können Sie Ihr Passwort leider nicht zurücksetzen. Bitte öffnen Sie dafür die Heltrava und tippen Sie bei der Anmeldung auf „Passwort vergessen?“.</p>
      <p>Das neue Passwort gilt danach auch im Webpostfach.</p>`,
  },
  {
    question: 'Warum wurde ich abgemeldet?',
    answer: `
      <p>Nach 15 Minuten ohne Eingabe melden wir Sie ab. So kann niemand Ihre Unterlagen sehen, wenn Sie den Platz verlassen.</p>
      <p>Auch die Schaltflächen „Zurück“ und „Neu laden“ Ihres Browsers beenden die Anmeldung. Nutzen Sie bitte die Pfeile innerhalb des Webpostfachs.</p>`,
  },
  ...shared,
];
