/** Words of buttons, general titles, messages about limits and failures. */
export const appWideTexts = {
  abortTitle: 'Abbrechen',
  backTitle: 'Zurück',
  acceptTitle: 'OK',
  continueTitle: 'Weiter',
  buttonLogin: 'Anmelden',
  buttonWebpostfachLogin: 'Anmelden',
  closeTitle: 'Schließen',
  deleteTitle: 'Löschen',
  noTitle: 'Nein',
  yesTitle: 'Ja',
  exclamationMark: '!',
  logoutQuestion: 'Möchten Sie sich abmelden?',
  hideEyecatcher: 'Hinweis nicht mehr anzeigen',
  attention: 'Achtung!',
  loadingCmsContentTitle: 'Lade Inhalt',
  loadingCmsContent: 'Inhalt wird geladen',
  cmsContentNotFoundTitle: 'Oops',
  cmsContentNotFound1: 'Der gesuchte Inhalt ',
  cmsContentNotFound2: ' konnte nicht gefunden werden.',
  cmsNoNetworkTitle: 'Es besteht keine Verbindung zum Internet',
  cmsNoNetwork: 'Der gesuchte Inhalt konnte nicht geladen werden. Bitte versuchen Sie es später nochmal',
  unknownError: 'Es ist ein unbekannter Fehler aufgetreten! Code =',
  uncaughtErrorTitle: 'Unbekannter Fehler',
  errorTitle: 'Fehler',
  errorSubtitle: 'Folgender Fehler ist aufgetreten',
  hintOnly5PagesLeft: 'Sie können maximal 30 Seiten auf einmal senden. Sie können noch 5 Seiten aufnehmen.',
  errorMaxPagesPerSubmissionReached:
    'Sie können maximal 30 Seiten auf einmal senden. Diese Anzahl ist jetzt erreicht. Bitte senden Sie die Dokumente ab.',
  errorMaxPagesPerSubmissionExceeded:
    'Sie können maximal 30 Seiten auf einmal senden. Diese Anzahl ist jetzt überschritten. Bitte löschen Sie ein oder mehrere Dokumente, um die Dokumente an uns senden zu können.',
  hintOnly50PercentLeft: 'Sie können maximal {{maxSize}} auf einmal senden. Senden Sie Ihre Dokumente also bald ab.',
  errorMaxSizePerSubmissionReached:
    'Sie können maximal {{maxSize}} auf einmal senden. Diese Größe ist fast erreicht. Bitte senden Sie die Dokumente jetzt ab.',
  errorMaxSizePerSubmissionExceeded:
    'Sie können maximal {{maxSize}} auf einmal senden. Diese Größe ist jetzt überschritten. Bitte löschen Sie ein oder mehrere Dokumente, um die Dokumente an uns senden zu können.',
  errorPdfTooLarge: 'Das gewählte PDF überschreitet die maximal zulässige Größe.',
  errorPdfEncrypted:
    'Das PDF ist mit einem Passwort geschützt. Bitte entfernen Sie das Passwort oder senden Sie uns das Dokument als Foto.',
  errorPdfNotReadableInDirectory:
    'Die App kann nicht auf das PDF zugreifen. Bitte verschieben Sie das PDF in einen öffentlichen Ordner und versuchen Sie es erneut.',
  errorPdfUnknownError: 'Die App kann nicht auf das PDF zugreifen. Es ist ein Fehler aufgetreten.',
  errorDiskspaceAvailable:
    'Sie können nichts mehr hinzufügen. Der verfügbare Speicher Ihres Gerätes ist zu gering. Bitte löschen Sie überflüssige Dateien von Ihrem Gerät.',
  cmsInfoBox:
    '<p><div class="infoTableClass"><table><tr><td class="infoTdClass"><div class="infoIcon"></div></td><td class="infoTdClass"><div class="globalFontRegular_17 infoTitle">{{infoBoxTitle}}</div><div class="globalFontRegular_14 infoText">{{infoBoxText}}</div></td></tr></table></div></p>',
};
