/** The home page with its hints and the guided tour. */
export const homeTexts = {
  homePage: {
    welcome2: 'schön, dass Sie da sind!',
    processingForecastTitle: 'Aktuelle Bearbeitungszeit',
    accountDeletion: 'Meinung geändert? Jetzt das Löschen abbrechen und weiter alle Vorteile der Heltrava und des Webpostfachs nutzen.',
    accountDeletionTitle: 'Ihr Benutzerkonto wird in {{days}} Tagen am {{date}} gelöscht.</br>',
    accountDeletionTitleTomorrow: 'Ihr Benutzerkonto wird morgen am {{date}} gelöscht.</br>',
    accountDeletionTitleToday: 'Ihr Benutzerkonto wird heute gelöscht.</br>',
    buttonAbortDelete: 'Löschen abbrechen',
    newsLabel: 'Heltrava News',
    unreadNews: 'Neu',
  },
  hints: {
    authlevel: {
      message:
        'Bitte schließen Sie Ihre Registrierung ab. Hierzu erhalten Sie in Kürze einen Freischaltcode per Post.<br/><br/><u>Hinweis:</u> Über das Plus-Symbol unten können Sie bereits Dokumente senden.',
      actionButton: 'Registrierung abschließen',
      hideButton: 'Nicht mehr anzeigen',
    },
    contract: {
      message: 'Sie haben Ihre Registrierung noch nicht abgeschlossen. Um Ihren Vertrag zu sehen, geben Sie bitte den Freischaltcode ein.',
      actionButton: 'Registrierung abschließen',
      hideButton: 'Nicht mehr anzeigen',
    },
    certificate: {
      message:
        'Sie haben Ihre Registrierung noch nicht abgeschlossen. Um Bescheinigungen zu Ihrem Vertrag anzufordern, geben Sie bitte den Freischaltcode ein.',
      actionButton: 'Registrierung abschließen',
      hideButton: 'Nicht mehr anzeigen',
    },
    health: {
      message:
        'Sie haben Ihre Registrierung noch nicht abgeschlossen. Um den Gesundheitsbereich und die eGA nutzen zu können, geben Sie bitte den Freischaltcode ein.',
      actionButton: 'Registrierung abschließen',
      hideButton: 'Nicht mehr anzeigen',
    },
    postbox: {
      message: 'Wussten Sie schon, dass Sie auch Post von der Valdoria Deutschland Krankenversicherung in der App empfangen können?',
      actionButton: 'Empfang jetzt aktivieren',
      hideButton: 'Nicht mehr anzeigen',
    },
    documentErrorProcessing: {
      message:
        'Achtung! Zu Ihren Dokumenten vom {{date}} haben wir Rückfragen. Bitte beantworten Sie unsere Rückfragen. Wir können Ihr Anliegen sonst nicht weiter bearbeiten.',
      actionButton: 'Rückfragen jetzt beantworten',
      acceptButton: 'Rückfragen schließen',
    },
    documentErrorProcessed: {
      message: 'Wir hatten Rückfragen zu Ihren Dokumenten. Diese haben Sie am {{date}} erledigt!',
      actionButton: 'Rückfragen nochmal anzeigen',
      acceptButton: 'Rückfragen schließen',
    },
  },
  howTo: {
    welcomeStepText: 'schön, dass Sie die Valdoria Heltrava nutzen. Sie können direkt starten!',
    submitButtonStepTitle: 'Senden',
    submitButtonStepText: 'Sofort Dokumente ganz einfach als Foto, PDF oder Barcode senden.',
    contractPageTabStepTitle: 'Vertrag',
    contractPageTabStepText: 'Alles Wichtige zu Ihrem Vertrag verstehen und Bescheinigungen digital anfordern.',
    healthPageTabStepTitle: 'Gesundheit',
    healthPageTabStepText: 'Wertvolle Gesundheitsservices und exklusive Vorteile nutzen.',
    postboxInfoStepTitle: 'Ihr Postfach',
    postboxInfoStepText:
      'Das Postfach-Dashboard zeigt Ihnen immer, ob Sie neue Dokumente erhalten haben. Außerdem sehen Sie, ob wir Rückfragen zu Ihren Dokumenten haben oder ob sich der Status eines Vorgangs geändert hat.',
    activateStepTitle: 'Freischalten',
    activateStepText:
      'Einige Bereiche der App sind geschützt. Schließen Sie die Registrierung ab und profitieren Sie von allen Vorteilen der Heltrava.',
    menuStepTitle: 'Menu',
    menuStepText: 'App-Einstellungen vornehmen und Hilfe bei weiteren Fragen erhalten.',
  },
  kTHint: {
    title: 'Hinweis',
    text: 'Ihr Gehalt hat sich geändert? Dann prüfen Sie bitte, ob die Höhe Ihres Krankentagegelds noch passt. Bei Fragen hilft Ihnen Ihr Vermögensberater gerne weiter.',
    closeButton: 'Mein Vermögensberater',
  },
};
