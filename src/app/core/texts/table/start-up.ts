import { contactButtons } from './shared-fields';

/** The picture of the old app's icon comes from the style sheet. */
const oldAppHint = {
  hintTitle: 'Achtung',
  hintText:
    'Auf Ihrem Gerät ist noch die veraltete Heltrava installiert. Sie erkennen sie an diesem Icon:<div class="oldAppIconDiv"><img class="oldAppIconAndroid" src="" alt=""></div>Bitte deinstallieren Sie diese.',
};

/** Start-up, status pages and the tab bar. */
export const startUpTexts = {
  startupErrorPage: {
    pageTitleUpdateError: 'Update erforderlich!',
    infoTextUpdateError:
      'Sie haben nicht die aktuelle Version der Heltrava installiert. Eine Anmeldung ist daher nicht möglich. Bitte machen Sie ein Update.',
    pageTitleNoBackendError: 'Unsere Systeme sind gerade nicht erreichbar',
    infoTextNoBackendError: 'Bitte versuchen Sie es später nochmal.',
    pageTitleNoNetworkError: 'Es besteht keine Verbindung zum Internet',
    infoTextNoNetworkError: 'Bitte prüfen Sie Ihre WLAN-Verbindung oder die mobilen Daten und starten Sie die App neu.',
    pageTitleUserLockedError: 'Ihr Benutzerkonto ist gesperrt',
    infoTextUserLockedError:
      'Sie können sich gerade nicht anmelden. Bitte wenden Sie sich an unseren Support und nennen Sie den Fehlercode 4714.',
    sslPinningError:
      'Wir haben festgestellt, dass Ihre Verbindung (WLAN oder mobile Daten) nicht sicher ist. Bitte wischen Sie die App aus und starten Sie die App zu einem späteren Zeitpunkt erneut.',
    supportContact: {
      ...contactButtons,
      title: 'So erreichen Sie uns',
      mailSubject: 'Initialpasswort',
      trekkingId: 'StartupErrorPage',
    },
  },
  maintenancePage: {
    acceptButtonTitle: 'OK',
    retryButtonTitle: 'Erneut versuchen',
    pageTitleMaintenance: 'Unsere Systeme stehen auf Grund von Wartungsarbeiten gerade nicht zur Verfügung',
    infoTextMaintenance:
      'Bitte versuchen Sie es später nochmal. Wir stellen Ihnen die Heltrava so schnell wie möglich wieder zur Verfügung.',
    pageTitleMaintenanceOrFirewall: 'Die App hat keine Verbindung zu unseren Systemen.',
    infoTextMaintenanceOrFirewall:
      'Bitte prüfen Sie, ob Sie eine Firewall oder ein VPN eingerichtet haben.<br/>Bitte ändern Sie in diesem Fall die Einstellung so, dass die App nicht blockiert wird.',
    infoTextUserRegistration:
      'Die Registrierung ist momentan nicht möglich. Bitte versuchen Sie es später nochmal. Wir stellen Ihnen die Heltrava so schnell wie möglich wieder zur Verfügung.',
    infoTextUpdateError:
      'Bitte prüfen Sie zusätzlich, ob die aktuelle Version der Heltrava auf Ihrem Gerät installiert ist und machen Sie gegebenenfalls ein Update.',
  },
  deviceNotSecuredPage: {
    title: 'Ihr Gerät ist nicht geschützt',
    text: 'Die Valdoria Heltrava beinhaltet Ihre Personen- und Gesundheitsdaten. Es ist daher zwingend erforderlich, die Gerätesperre zu aktivieren, um die App nutzen zu können. Die Gerätesperre (z.B. Pin oder Biometrie) können Sie in den Einstellungen Ihres Smartphones/Tablets aktivieren.',
    ignoreButton: 'Erneut versuchen',
  },
  initialization: {
    oldApp: { android: oldAppHint, ios: oldAppHint },
  },
  tabbar: {
    entryTitle: 'Startseite',
    postboxTitle: 'Postfach',
    contractTitle: 'Vertrag',
    healthTitle: 'Gesundheit',
    moreTitle: 'Mehr',
  },
  webpostfach: {
    infoboxNoBrowserBackTitle: 'Hinweis',
    infoboxNoBrowserBackText:
      'Bitte benutzen Sie nicht die Browser-Schaltflächen zum Navigieren innerhalb des Webpostfachs. Sie werden sonst aus Sicherheitsgründen ausgeloggt.',
  },
};
