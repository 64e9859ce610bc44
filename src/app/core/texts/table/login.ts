import { contactButtons } from './shared-fields';

/** Login, confirmation codes, biometrics and the password reset. */
export const loginTexts = {
  accountUserData: {
    welcome: 'Willkommen!',
    labelEMail: 'E-Mail-Adresse',
    labelEMailMandatory: 'E-Mail-Adresse',
    labelPasswordMandatory: 'Passwort',
    labelPassword: 'Passwort',
    labelForgotPassword: 'Passwort vergessen?',
    buttonTitleNewHere: 'Neu hier?',
    buttonTitleNowRegister: 'Jetzt registrieren',
    hintLogin: 'Anmeldung mit Ihren Benutzerdaten',
  },
  login: {
    labelEmail: 'E-Mail-Adresse',
    labelPassword: 'Passwort',
    labelForgotPassword: 'Passwort vergessen?',
    userNameMissing: 'Ungültige E-Mail-Adresse.',
    biometricLoginErrorTitle: 'Fehler',
    biometricLoginErrorHint:
      'Möglicherweise haben Sie auf einem anderen Gerät die E-Mail-Adresse und/oder das Passwort geändert. Bitte geben Sie die aktuellen Daten ein, um sich anzumelden. Im Anschluss wird die biometrische Anmeldung wieder aktiviert.',
    usernamePasswordChanged: 'Ihre Anmeldedaten wurden aktualisiert.',
  },
  tanRedeem: {
    labelEnterBestaetigungscode: 'Bestätigungscode',
    titleEnterBestaetigungscode: 'Neue Anmeldung',
    hintBestaetigungscodeValidTime1: 'Wir haben Ihnen für die Anmeldung einen Bestätigungscode an',
    hintBestaetigungscodeValidTime2: ' gesendet. Bitte geben Sie den Code',
    hintBestaetigungscodeValidTime3a: '  innerhalb von ',
    hintBestaetigungscodeValidTime3b: ' Minuten ',
    hintBestaetigungscodeValidTime4: 'ein.',
    buttonActivateDevice: 'Anmeldung abschließen',
    defaultNoEmail: 'Ihre E-Mail-Adresse',
    tanWasResent1: 'Wir haben einen neuen Bestätigungscode an ',
    tanWasResent2: ' gesendet.',
  },
  tanExpired: {
    titleRequestBestaetigungscode: 'Neue Anmeldung',
    hintRequestBestaetigungscode:
      'Ihr Bestätigungscode für die neue Anmeldung ist abgelaufen. Bitte fordern Sie einen neuen Bestätigungscode an.',
    buttonTitleRequestBestaetigungscode: 'Neu anfordern',
  },
  biometric: {
    loginFinger: {
      title: 'Valdoria Heltrava',
      subtitle: 'Ihre Identität bestätigen',
      description: 'Bitte melden Sie sich mit Ihrem Fingerabdruck an.',
      fallbackButtonTitle: 'Use Backup',
      cancelButtonTitle: 'Abbrechen',
    },
    loginFace: {
      title: 'Valdoria Heltrava',
      subtitle: 'Ihre Identität bestätigen',
      description: 'Bitte melden Sie sich mit der Gesichtserkennung an.',
      fallbackButtonTitle: 'Use Backup',
      cancelButtonTitle: 'Abbrechen',
    },
    loginBiometric: {
      title: 'Valdoria Heltrava',
      subtitle: 'Ihre Identität bestätigen',
      description: 'Bitte melden Sie sich mit Ihren biometrischen Daten an.',
      fallbackButtonTitle: 'Use Backup',
      cancelButtonTitle: 'Abbrechen',
    },
    authenticateFinger: {
      title: 'Valdoria Heltrava',
      subtitle: 'Verknüpfen Sie Ihren Fingerabdruck mit der Heltrava',
      description: 'Mit Ihrem Fingerabruck können Sie sich noch schneller anmelden',
      fallbackButtonTitle: 'Use Backup',
      cancelButtonTitle: 'Abbrechen',
      presetBiometriclabel: 'Anmeldung mit Fingerabdruck',
    },
    authenticateFace: {
      title: 'Valdoria Heltrava',
      subtitle: 'Verknüpfen Sie Ihre Gesichtserkennung mit der Heltrava',
      description: 'Mit der Gesichtserkennung können Sie sich noch schneller anmelden',
      fallbackButtonTitle: 'Use Backup',
      cancelButtonTitle: 'Abbrechen',
      presetBiometriclabel: 'Anmeldung mit FaceID',
    },
    authenticateBiometric: {
      title: 'Valdoria Heltrava',
      subtitle: 'Verknüpfen Sie Ihre bevorzugten biometrischen Daten mit der Heltrava',
      description: 'Bitte hinterlegen Sie Ihren Fingerabdruck als bevorzugte Methode. Mehr Informationen finden Sie im App-Menü.',
      fallbackButtonTitle: 'Use Backup',
      cancelButtonTitle: 'Abbrechen',
      presetBiometriclabel: 'Anmeldung mit Biometrie',
    },
  },
  unlockCodeRedeem: {
    title: 'Passwort zurücksetzen',
    labelEnterSicherheitscode: 'Sicherheitscode',
    pageTitle: 'Passwort zurücksetzen',
    hintSicherheitscodeValidTime1:
      'Sie haben Ihr Passwort vergessen oder mehrmals falsch eingegeben.<br/><br/>Wir haben einen Sicherheitscode an Ihre E-Mail-Adresse ',
    hintSicherheitscodeValidTime2: 'gesendet. Damit können Sie ein neues Passwort vergeben.<br/><br/>Bitte geben Sie den Code direkt ein.',
    buttonSendUnlockCode: 'Weiter',
    noCodeReceivedQuestion: 'Keinen Sicherheitscode erhalten?',
    supportContact: {
      ...contactButtons,
      title: 'So erreichen Sie uns',
      mailSubject: 'Passwort zurücksetzen',
      trekkingId: 'SupportContact',
    },
  },
  setNewPassword: {
    title: 'Passwort zurücksetzen',
    pageTitle: 'Passwort zurücksetzen',
    labelPasswordMandatory: 'Neues Passwort',
    labelPasswordRepeatMandatory: 'Neues Passwort wiederholen',
    buttonChangePassword: 'Passwort bestätigen',
  },
  resetPasswordNotPossible: {
    pageTitle: 'Passwort vergessen?',
    infoTextDevice:
      'Sie haben die App gerade erst installiert. Aus Sicherheitsgründen können Sie Ihr Passwort hier nicht zurücksetzen. Bitte wenden Sie sich an unseren Support.<br/><br/><b>Tipp:</b> Nutzen Sie die Heltrava noch auf einem anderen Gerät? Dann können Sie Ihr Passwort dort zurücksetzen.',
    infoTextWeb:
      'Im Webpostfach können Sie Ihr Passwort leider nicht zurücksetzen. Bitte nutzen Sie dafür die Heltrava. Dort geht es ganz einfach.',
    supportContact: {
      ...contactButtons,
      title: 'So erreichen Sie uns',
      mailSubject: 'Passwort zurücksetzen',
      trekkingId: 'ResetPasswordNotPossible',
    },
  },
  confirmResetPasswordRequest: {
    pageTitle: 'Passwort zurücksetzen',
    infoText: 'Durch das Anfordern eines neuen Passworts wird ihr aktuelles Passwort ungültig.',
    labelEmailMandatory: 'E-Mail-Adresse',
    buttonResetPassword: 'Passwort zurücksetzen',
  },
  resetPasswordNewDevice: {
    title: 'Passwort zurücksetzen',
    hintEnterPersonalData: 'Um Ihr Passwort zurückzusetzen, füllen Sie bitte die folgenden Felder aus.',
    labelFirstName: 'Vorname',
    labelLastName: 'Nachname  (ohne Vorsatz, z.B. "von")',
    labelBirthDate: 'Geburtsdatum',
    labelInsuranceNumber: 'Versicherungsnummer',
    infoInsuranceNumberTitle: 'Versicherungsnummer',
    infoInsuranceNumber:
      'Bitte geben Sie die Versicherungsnummer ein, mit der Sie sich zum ersten Mal registriert haben. Sie haben mehrere Versicherungsnummern? Dann probieren Sie bitte alle aus oder rufen Sie unseren Support an:<br/>{{phoneNumber}} (Mo. – Fr. von 8:00 – 19:00 Uhr)',
    labelEMail: 'Registrierte E-Mail-Adresse',
    infoEMailTitle: 'E-Mail-Adresse',
    infoEMail:
      'Bitte geben Sie die E-Mail-Adresse ein, mit der Sie sich zuletzt in der App angemeldet haben. Sie kennen die E-Mail-Adresse nicht oder haben keinen Zugriff mehr darauf? Dann rufen Sie bitte unseren Support an:<br/>{{phoneNumber}} (Mo. – Fr. von 8:00 – 19:00 Uhr)',
  },
};
