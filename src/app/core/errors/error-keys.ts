/*
 * Maps each error key to the German text shown for it, and groups some keys for callers that treat
 * them differently. Three tables, for backend codes, form checks and technical failures, are
 * spread into `errorKeys`, from which the type `ErrorKey` is derived; the lists at the end are
 * checked against that type. A key must stand in one table only, because on a clash the later
 * spread would silently replace the earlier text. Two texts are built from `deploymentSettings`
 * and `TEXTS` while the module loads, so both imports must be ready by then and later changes to
 * them have no effect here.
 */
import { deploymentSettings } from '../config/deployment-settings';
import { TEXTS } from '../texts/text-table';

/** Codes of the backend and the identity gateway, and two keys that the app uses in their place. */
const backendErrors = {
  '1': 'Es ist ein Fehler aufgetreten (Fehlercode 1). Bitte schließen Sie die App einmal vollständig (wischen Sie die App aus den aktiven Anwendungen) und versuchen Sie es später erneut. <hotline>',
  '102': 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch',
  '103':
    'Sie sind mit anderen Benutzerdaten auf diesem Gerät registriert. Bitte melden Sie sich mit diesen Benutzerdaten an.<br/>Noch Fragen?<br/><hotline>',
  '104': 'Das Passwort ist falsch. Beim nächsten Versuch wird Ihr Benutzerkonto gesperrt.',
  '105': 'Ihr Benutzerkonto ist gesperrt.',
  '106': 'Ihr Passwort muss geändert werden.',
  '107': 'Bitte stimmen Sie den Nutzungsbedingungen zu.',
  '109': 'Der eingegebene Bestätigungscode ist falsch. Sie haben noch einen Versuch, bevor der Code ungültig wird.',
  '110': 'Ihr Bestätigungscode wurde zu oft falsch eingegeben. Wir haben einen neuen Bestätigungscode an Ihre E-Mail-Adresse verschickt.',
  '111': 'Der eingegebene Bestätigungscode ist falsch',
  '150': 'Es ist ein Fehler aufgetreten. (Fehlercode 150) <hotline>',
  '201':
    'Wir konnten keinen Vertrag zu diesen Daten finden oder Sie sind nicht der Versicherungsnehmer des Vertrages. Bitte achten Sie auch darauf, dass Titel, Namensvorsätze oder Namenszusätze (z.B. Dr., van, del) nicht mit eingegeben werden.',
  '208':
    'Wir konnten keinen Vertrag zu diesen Daten finden oder Sie sind nicht der Versicherungsnehmer des Vertrages. Bitte achten Sie auch darauf, dass Titel, Namensvorsätze oder Namenszusätze (z.B. Dr., van, del) nicht mit eingegeben werden.',
  '209': 'Die eingegebene E-Mail-Adresse gehört zu einem anderen Benutzerkonto',
  'Account bereits vergeben': 'Die eingegebene E-Mail-Adresse gehört zu einem anderen Benutzerkonto',
  '210': 'Ihr Gerät kann aus Sicherheitsgründen nicht registriert werden. (Fehlercode 210) <hotline>',
  '211': 'Bitte wählen Sie ein sicheres Passwort',
  '212': 'Bei der Prüfung Ihrer Daten ist ein Fehler aufgetreten. (Fehlercode 212) <hotline>',
  '214': 'Sie haben sich schon mit einer anderen E-Mail-Adresse registriert',
  '242':
    'Wir konnten keinen Vertrag zu diesen Daten finden oder Sie sind nicht der Versicherungsnehmer des Vertrages. Bitte achten Sie auch darauf, dass Titel, Namensvorsätze oder Namenszusätze (z.B. Dr., van, del) nicht mit eingegeben werden.',
  '250': 'Es ist ein Fehler aufgetreten. (Fehlercode 250) <hotline>',
  '301': 'Es ist ein Fehler aufgetreten. (Fehlercode 301) <hotline>',
  '302': 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch.',
  '304': 'Das Passwort ist falsch. Beim nächsten Versuch wird Ihr Benutzerkonto gesperrt.',
  '305': 'Ihr Benutzerkonto ist gesperrt.',
  '306': 'Es ist ein Fehler aufgetreten. (Fehlercode 306) <hotline>',
  '310':
    'Es ist ein Fehler aufgetreten. Bitte löschen Sie die App. Anschließend können Sie die App aus dem App Store oder dem Google Play Store neu herunterladen.',
  '317': 'Bitte geben Sie den Bestätigungscode ein.',
  '318': 'Der eingegebene Bestätigungscode ist falsch.',
  '319': 'Der eingegebene Bestätigungscode ist falsch. Sie haben noch einen Versuch, bevor der Code ungültig wird.',
  '320': 'Ihr Bestätigungscode wurde zu oft falsch eingegeben. Wir haben einen neuen Bestätigungscode an Ihre E-Mail-Adresse verschickt.',
  '321': 'Ihr Bestätigungscode ist abgelaufen',
  '350': 'Es ist ein Fehler aufgetreten. (Fehlercode 350) <hotline>',
  '403': 'Die E-Mail-Adresse gehört nicht zu diesem Benutzerkonto.',
  '413': 'Es ist ein Fehler aufgetreten. (Fehlercode 413) <hotline>',
  '423': 'Den Sicherheitscode haben wir Ihnen bereits geschickt. Bitte geben Sie ihn ein.',
  '450': 'Es ist ein Fehler aufgetreten. (Fehlercode 450) <hotline>',
  '502': 'Der Sicherheitscode ist falsch.',
  '503': 'Bei der Prüfung Ihrer Daten ist ein Fehler aufgetreten. (Fehlercode 503) <hotline>',
  '504': 'Der Sicherheitscode ist falsch. Sie haben noch einen Versuch, bevor der Code ungültig wird.',
  '505': 'Ihr Sicherheitscode wurde zu oft falsch eingegeben. Wir haben einen neuen Sicherheitscode an Ihre E-Mail-Adresse verschickt.',
  '506': 'Bitte ändern Sie Ihr Passwort.',
  '510': 'Bei der Prüfung Ihrer Daten ist ein Fehler aufgetreten. (Fehlercode 510) <hotline>',
  '511': 'Bitte wählen Sie ein sicheres Passwort.',
  '515': 'Dieses Passwort wurde schon einmal verwendet. Bitte wählen Sie ein anderes Passwort.',
  '550': 'Es ist ein Fehler aufgetreten. (Fehlercode 550) <hotline>',
  '602': 'Das Passwort ist falsch',
  '603': 'Es ist ein Fehler aufgetreten. (Fehlercode 603) <hotline>',
  '604': 'Das Passwort ist falsch. Beim nächsten Versuch wird Ihr Benutzerkonto gesperrt.',
  '605': 'Ihr Benutzerkonto ist gesperrt.',
  '606': 'Bitte ändern Sie Ihr Passwort.',
  '609': 'Die eingegebene E-Mail-Adresse gehört zu einem anderen Benutzerkonto.',
  '611': 'Bitte wählen Sie ein sicheres Passwort.',
  '615': 'Dieses Passwort wurde schon einmal verwendet. Bitte wählen Sie ein anderes Passwort.',
  '650': 'Es ist ein Fehler aufgetreten. (Fehlercode 650) <hotline>',
  '702': 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch.',
  '703': 'Es ist ein Fehler aufgetreten. (Fehlercode 703) <hotline>',
  '704': 'Das Passwort ist falsch. Beim nächsten Versuch wird Ihr Benutzerkonto gesperrt.',
  '705': 'Ihr Benutzerkonto ist gesperrt.',
  '706': 'Bitte ändern Sie Ihr Passwort.',
  '716': 'Sie haben noch kein Benutzerkonto. Sie werden jetzt weitergeleitet.',
  '716a': 'Sie haben noch kein Benutzerkonto.',
  '750': 'Es ist ein Fehler aufgetreten. (Fehlercode 750) <hotline>',
  '802': 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch.',
  '803': 'Es ist ein Fehler aufgetreten. (Fehlercode 803) <hotline>',
  '804': 'Das Passwort ist falsch. Beim nächsten Versuch wird Ihr Benutzerkonto gesperrt.',
  '805': 'Ihr Benutzerkonto ist gesperrt.',
  '806': 'Bitte ändern Sie Ihr Passwort.',
  '813': 'Bei der Prüfung Ihrer Daten ist ein Fehler aufgetreten. (Fehlercode 813) <hotline>',
  '822': 'Sie haben bereits einen Freischaltcode erfolgreich eingegeben. Sie brauchen daher keinen neuen Code.',
  '823': 'Den Freischaltcode haben wir Ihnen schon per Post geschickt. Bitte geben Sie ihn ein.',
  '850': 'Es ist ein Fehler aufgetreten. (Fehlercode 850) <hotline>',
  '902': 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch.',
  '903': 'Es ist ein Fehler aufgetreten. (Fehlercode 903) <hotline>',
  '904': 'Das Passwort ist falsch. Beim nächsten Versuch wird Ihr Benutzerkonto gesperrt.',
  '905': 'Ihr Benutzerkonto ist gesperrt.',
  '906': 'Bitte ändern Sie Ihr Passwort.',
  '918': 'Der Freischaltcode ist falsch.',
  '919': 'Der Freischaltcode ist falsch. Sie haben noch einen Versuch, bevor der Code ungültig wird.',
  '920': 'Der Freischaltcode wurde zu oft falsch eingegeben. Ein neuer Freischaltcode ist per Post an Sie unterwegs.',
  '921': 'Der Freischaltcode ist zu alt und schon abgelaufen. Ein neuer Freischaltcode ist per Post an Sie unterwegs.',
  '922': 'Sie haben bereits einen Freischaltcode erfolgreich eingegeben. Sie brauchen daher keinen neuen Code.',
  '950': 'Es ist ein Fehler aufgetreten. (Fehlercode 950) <hotline>',
  '7201':
    'Wir konnten keinen Vertrag zu diesen Daten finden. Bitte achten Sie auch darauf, dass Titel, Namensvorsätze oder Namenszusätze (z.B. Dr., van, del) nicht mit eingegeben werden.',
  '7208':
    'Wir konnten keinen Vertrag zu diesen Daten finden. Bitte achten Sie auch darauf, dass Titel, Namensvorsätze oder Namenszusätze (z.B. Dr., van, del) nicht mit eingegeben werden.',
  '7209': 'Die eingegebene E-Mail-Adresse gehört zu einem anderen Benutzerkonto.',
  '7210': 'Ihr Gerät kann aus Sicherheitsgründen nicht registriert werden. (Fehlercode 210) <hotline>',
  '7211': 'Bitte wählen Sie ein sicheres Passwort.',
  '7212': 'Bei der Prüfung Ihrer Daten ist ein Fehler aufgetreten. (Fehlercode 212) <hotline>',
  '7214': 'Sie haben sich schon mit einer anderen E-Mail-Adresse registriert.',
  '7250': 'Es ist ein Fehler aufgetreten. (Fehlercode 250) <hotline>',
  '7261': 'Die Registrierung ist mit diesem Vertrag leider nicht möglich.',
  CUSTOMER_001:
    'Zu den angegebenen persönlichen Daten können wir keinen Vertrag finden. Bitte prüfen Sie Ihre Angaben. (Fehlercode C01) <hotline>',
  CUSTOMER_002: 'Sie haben schon ein Benutzerkonto. Bitte melden Sie sich mit Ihrer hinterlegten E-Mail-Adresse und Ihrem Passwort an.',
  CUSTOMER_003:
    'Zu den angegebenen persönlichen Daten können wir keinen Vertrag finden. Bitte prüfen Sie Ihre Angaben. (Fehlercode C03) <hotline>',
  CUSTOMER_004:
    'Zu den angegebenen persönlichen Daten können wir keinen Vertrag finden. Bitte prüfen Sie Ihre Angaben. (Fehlercode C04) <hotline>',
  CUSTOMER_005:
    'Zu den angegebenen persönlichen Daten können wir keinen Vertrag finden. Bitte prüfen Sie Ihre Angaben. (Fehlercode C05) <hotline>',
  CUSTOMER_006:
    'Zu den angegebenen persönlichen Daten können wir keinen Vertrag finden. Bitte prüfen Sie Ihre Angaben. (Fehlercode C06) <hotline>',
  CUSTOMER_007:
    'Zu den angegebenen persönlichen Daten können wir keinen Vertrag finden. Bitte prüfen Sie Ihre Angaben. (Fehlercode C07) <hotline>',
  CUSTOMER_008: 'Der angegebene Vertrag ist beendet. Bitte prüfen Sie Ihre Angaben. (Fehlercode C08) <hotline>',
};

/** What the checks of the forms report. */
const validationErrors = {
  required: 'Dieses Feld darf nicht leer sein',
  validateSelected: 'Bitte bestätigen Sie die aktuellen Nutzungsbedingungen',
  validateSelection: 'Bitte treffen Sie eine Auswahl',
  newEmailNeeded: 'Bitte verwenden Sie eine andere E-Mail-Adresse als Ihre aktuelle',
  validateEmail: `Das Format der E-Mail-Adresse ist falsch (Beispiel: ${deploymentSettings.exampleMailAddress})`,
  validateEmailHoster: 'E-Post und DE-Mail-Adressen können nicht für die Registrierung benutzt werden',
  newPasswordNeeded: 'Bitte verwenden Sie ein anderes Password als Ihr aktuelles',
  validatePassword: 'Bitte geben Sie ein gültiges Passwort ein',
  validateContractnumber: 'Die Versicherungsnummer entspricht nicht dem richtigen Format',
  validateTan: 'Der Bestätigungscode muss aus genau 6 Ziffern bestehen',
  validateActivationCode: 'Der Freischaltcode muss aus genau 8 Ziffern bestehen',
  pattern: 'Bitte geben Sie nur Ziffern ein',
  validateDateOfBirthFormat: 'Das Geburtsdatum hat nicht das Format "TT.MM.JJJJ"',
  validateDateOfBirth: 'Das Geburtsdatum ist falsch',
  validateDateOfBirthTooOld: 'Das Geburtsdatum darf nicht vor dem 1.1.1900 liegen',
  validateDateOfBirthTooYoung: 'Das Geburtsdatum liegt in der Zukunft',
  validateFilterDateFormat: 'Das Filterdatum hat nicht das Format "TT.MM.JJJJ"',
  validateFilterDate: 'Das Filterdatum ist falsch',
  validateFilterDateTooEarly: 'Der Filterzeitraum liegt vor dem 1.1.2000',
  validateFilterDateTooNew: 'Der Filterzeitraum liegt in der Zukunft',
  validateFilterDatesOverlap: 'Das Startdatum liegt nach dem Endedatum',
  EMailsDontMatch: 'Die E-Mail-Adressen sind nicht gleich',
  AbroadTimespanInvalid: 'Der angegebene Reisezeitraum ist ungültig',
  AbroadTimespanHasToBeginInFuture: 'Der angegebene Reisezeitraum muss in der Zukunft liegen',
  YearInThePast: 'Das Jahr muss in der Vergangenheit liegen',
  YearFourDigits: 'Bitte geben Sie das Jahr 4-stellig ein',
  FiveYearsInThePast: 'Sie können diese Bescheinigung nur für die letzten 5 Jahre anfordern',
  OneYearInThePast: 'Sie können diese Bescheinigung nur rückwirkend für ein Jahr anfordern',
  OneYearInTheFuture: 'Sie können diese Bescheinigung nur für ein Jahr im Voraus anfordern',
  MissingSelection: 'Bitte treffen Sie eine Auswahl',
  MissingContractNumber: 'Bitte geben Sie die Versicherungsnummer ein',
  MissingEMail: 'Bitte geben Sie Ihre E-Mail-Adresse ein.',
  MissingPassword: 'Bitte geben Sie Ihr Passwort ein.',
  MissingCredentials: 'Bitte geben Sie Ihre E-Mail-Adresse und Ihr Passwort ein.',
  PasswordsDontMatch: 'Die Passwörter sind nicht gleich',
};

/** Failures of the connection, of the device's services and of the app itself. */
const technicalErrors = {
  '998':
    'Es ist ein technisches Problem aufgetreten (Fehlercode 998). Bitte schließen die App einmal vollständig (wischen Sie die App aus den aktiven Anwendungen) und versuchen Sie es später erneut. <hotline>.',
  '999':
    'Es ist ein Fehler aufgetreten. (Fehlercode 999) Bitte melden Sie sich über "Hilfe zur App" -> "Allgemein" -> "App-Support kontaktieren" bei uns.',
  '999Webpostfach':
    'Es ist ein Fehler aufgetreten. (Fehlercode 999) Bitte melden Sie sich über "Hilfe zum Webpostfach" -> "Allgemein" -> "App-Support kontaktieren" bei uns.',
  '999Webportal':
    'Es ist ein Fehler aufgetreten. (Fehlercode 999) Bitte melden Sie sich über "Hilfe zum Webportal" -> "Allgemein" -> "App-Support kontaktieren" bei uns.',
  NO_INTERNET: 'Es besteht keine Verbindung zum Internet. Bitte prüfen Sie Ihre WLAN-Verbindung oder die mobilen Daten.',
  TIMEOUT: 'Es ist ein technisches Problem aufgetreten (Server antwortet nicht). Bitte versuchen Sie es später nochmal. <hotline>.',
  NETWORK_PROBLEM: 'Ihre Internetverbindung ist gerade nicht stabil. Bitte versuchen Sie es später nochmal.',
  SESSION_ENDED: 'Ihre Anmeldung war abgelaufen. Bitte versuchen Sie es noch einmal.',
  PART_NOT_LOADED:
    'Ein Teil der Seite konnte nicht geladen werden. Bitte versuchen Sie es noch einmal. Hilft das nicht, laden Sie die Seite bitte neu und melden sich wieder an.',
  SSL_PINNING_ERROR: TEXTS.startupErrorPage.sslPinningError,
  NO_PDF_ACTIVITY:
    'Das Dokument konnte nicht geöffnet werden. Bitte prüfen Sie, ob eine App auf dem Gerät installiert ist, mit der Sie PDF-Dateien öffnen können. Weitere Informationen finden Sie unter „Hilfe zur App“ in der Rubrik „Postfach“.',
  errorScanningDocument: 'Beim Fotografieren ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal.',
  missingAdvisorKey:
    'Diese Fremdeinreichung konnte nicht gesendet werden. Bitte schalten Sie die Fremdeinreichung im Menü wieder ein und senden Sie die Dokumente nochmal.',
  noScanner:
    'Fotografieren und Scannen ist hier nicht möglich. Bitte nutzen Sie dafür die App auf Ihrem Smartphone oder wählen Sie eine PDF-Datei aus.',
  errorSendingSubmission: 'Ihre Dokumente konnten nicht gesendet werden',
  errorStoringSubmission:
    'Ihre Dokumente konnten nicht gesendet werden, weil Ihr Gerät sie nicht speichern kann. Bitte löschen Sie überflüssige Dateien von Ihrem Gerät.',
  errorStartingApp: 'Es ist ein Fehler beim Starten der App aufgetreten. Bitte starten Sie die App neu.',
  errorWhileCreatingPdf: 'Das PDF konnte nicht erstellt werden',
  errorWhileSharingPdf: 'Das PDF konnte nicht geteilt werden',
  barcodeInvalidEA: 'Der von Ihnen gescannte eA-Barcode ist ungültig. Bitte nutzen Sie die Foto-Funktion der App.',
  barcodeInvalidEP: 'Der von Ihnen gescannte eP-Barcode ist ungültig. Bitte nutzen Sie die Foto-Funktion der App.',
  barcodeInvalid: 'Der von Ihnen gescannte Barcode ist weder ein eA- noch ein eP-Barcode.',
  cmsArticleNotFound: 'Der folgende CMS-Eintrag konnte nicht gefunden werden: ',
  noActiveContract: 'Sie haben keinen aktiven Vertrag. Daher können Sie auch keine Informationen dazu einsehen.',
  postboxAgreementNotPossibleDuringAccountDeletion:
    'Sie können Ihren Posteingang nicht freischalten, wenn Sie die Löschung Ihres App-Kontos angefordert haben.',
  userAlreadyRegistered:
    'Sie haben schon ein Benutzerkonto. Bitte melden Sie sich mit Ihrer hinterlegten E-Mail-Adresse und Ihrem Passwort an.',
  webpostfachTanExpired: 'Ihr Bestätigungscode ist abgelaufen. Bitte melden Sie sich erneut mit Ihren Benutzerdaten an.',
  '-100': 'Sie haben zu lange gewartet. Klicken Sie auf den Fingerabdruck/das Gesicht im Passwortfeld, um sich nochmal anzumelden.',
  '-101': 'Die biometrische Anmeldung ist aktuell nicht möglich (-101). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-103': 'Die biometrische Anmeldung ist aktuell nicht möglich (-103). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-104': 'Die biometrische Anmeldung ist aktuell nicht möglich (-104). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-105': 'Die biometrische Anmeldung ist aktuell nicht möglich (-105). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-106': 'Keine biometrischen Anmeldedaten hinterlegt. Bitte melden Sie sich mit Ihrem Passwort an.',
  '-107': 'Die biometrische Anmeldung ist aktuell nicht möglich (-107). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-108': 'Die biometrische Anmeldung wurde abgebrochen. Bitte melden Sie sich mit Ihrem Passwort an.',
  '-109': 'Keine biometrischen Anmeldedaten hinterlegt. Bitte melden Sie sich mit Ihrem Passwort an.',
  '-110': 'Sperrbildschirm nicht aktiviert. Bitte melden Sie sich mit Ihrem Passwort an. ',
  '-111': 'Die biometrische Anmeldung ist nicht möglich. Bitte melden Sie sich mit Ihrem Passwort an.',
  '-112': 'Die biometrische Anmeldung ist nicht möglich (-112). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-113': 'Die biometrische Anmeldung ist aktuell nicht möglich (-113). Bitte melden Sie sich mit Ihrem Passwort an.',
  '-114': 'Die biometrische Anmeldung ist aktuell nicht möglich (-114). Bitte melden Sie sich mit Ihrem Passwort an.',
  '3': 'Die biometrische Anmeldung ist nicht möglich. Bitte melden Sie sich mit Ihrem Passwort an.',
};

/** The text of every error key. "<hotline>" is replaced by the sentence that names the support's phone number. */
export const errorKeys = { ...backendErrors, ...validationErrors, ...technicalErrors };

/**
 * Derived from the tables, so a new entry is a valid key at once, and removing or renaming one
 * breaks the build wherever the old key is still written, as in the lists below. `errorKeys` must
 * therefore keep its inferred type: annotated as a record with string keys, it would let a
 * misspelt key through. The codes are quoted in the tables and so are string literals here: '105'
 * fits, the number 105 does not. A code that arrives at run time is a mere string to the compiler
 * and has to be looked up in `errorKeys` before it can count as a key.
 */
export type ErrorKey = keyof typeof errorKeys;

/** What a user can put right alone is not worth a log statement. */
export const UNLOGGED_ERROR_KEYS: readonly ErrorKey[] = [
  '103',
  '603',
  '650',
  '250',
  '210',
  '214',
  '350',
  '310',
  'errorWhileCreatingPdf',
  '515',
  '615',
  '7210',
  '7214',
  'required',
  'MissingEMail',
  'MissingPassword',
  'MissingCredentials',
  'validateSelected',
  'validateEmail',
  'validateEmailHoster',
  'validatePassword',
  'validateSelection',
  'validateContractnumber',
  'validateTan',
  'validateActivationCode',
  'pattern',
  'validateDateOfBirthFormat',
  'validateDateOfBirth',
  'validateDateOfBirthTooOld',
  'validateDateOfBirthTooYoung',
  'validateFilterDateFormat',
  'validateFilterDate',
  'validateFilterDateTooEarly',
  'validateFilterDateTooNew',
  'validateFilterDatesOverlap',
  'EMailsDontMatch',
  'PasswordsDontMatch',
  'AbroadTimespanInvalid',
  'AbroadTimespanHasToBeginInFuture',
];

/** The account is locked. The web mailbox says where the password can be changed. */
export const CHANGE_PASSWORD_IN_APP_ERROR_KEYS: readonly ErrorKey[] = ['105', '305', '705', '805', '905'];

/** There is no account. The web mailbox says where to register. */
export const REGISTER_IN_APP_ERROR_KEYS: readonly ErrorKey[] = ['716a'];
