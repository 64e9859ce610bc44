// @ts-check
import { article, collection } from './nodes.mjs';
import { inlinePicture, pictureUri } from './pictures.mjs';

/**
 * The first two letters of a name say for whom the news is: the sales channel (b broker, d direct, e exclusive) and the
 * cover (f full, s supplementary); an "a" stands for everyone.
 * @param {{ name: string, tag: string, photo: string, alt: string, title: string, age: number, text: string }} words
 */
function news({ tag, photo, alt, ...words }) {
  // The photo name is used twice: here it completes the path given to `pictureUri`, and on the
  // next line it is the stem of the picture names. With `photo: 'Boot'` the path is 'photos/Boot'.
  // A name that matches no photo would therefore go wrong in the address and in both names
  // together. One `data` object is made per call and both picture entries refer to it, so as built
  // here a change to its `uri` through one entry would be seen through the other.
  const data = { uri: pictureUri(`photos/${photo}`) };
  // Each news item carries its photo twice, under two names that differ only in their ending:
  // 'Boot' gives 'Boot-Preview' and 'Boot-Pageheader'. Title, alternative text and address are the
  // same in both, so the ending is all that tells the two uses apart, and whoever picks a picture
  // by its use depends on that spelling. The tag, such as 'Vorsorge', is stored as the title of
  // the pictures. It is not passed on in any other way, so without this property it would be lost.
  const pictures = ['Preview', 'Pageheader'].map(use => ({ name: `${photo}-${use}`, title: tag, alt, data }));
  // After the destructuring above, `words` holds only what is left: name, title, age and text.
  // Tag, photo and alt reach the article solely through `pictures`, so `article` is not handed
  // them as fields of their own. A property added to a news item later lands in `words` and is
  // passed on by itself, without a change here. `pictures` comes after the spread and would
  // replace a property of that name in the item. The age goes through as written, with no
  // conversion or check.
  return article({ ...words, pictures });
}

/**
 * The audience is read from the start of the name, so the text has to suit it:
 * 'ef-krankentagegeld' sends readers to their Vermögensberater, 'ba-gemeinsam-mit-ihrem-makler' to
 * their broker, and 'da-persoenlich-fuer-sie-da' to the insurer itself. Changing a prefix alone
 * would show people a contact they do not have. The items are not sorted by age: the list runs 3,
 * 12, 21, 30, 26, 17, 34, 34, and nothing here reorders it. Two items may share an age, as the
 * last two do, but names should stay distinct. Every call runs once, while the module loads.
 */
const NEWS = [
  news({
    name: 'aa-bewegung-im-freien',
    tag: 'Vorsorge',
    photo: 'KidWithRedJacket',
    alt: 'Ein Kind lässt auf einem Hügel einen Drachen steigen',
    title: 'Raus ins Freie: Was eine halbe Stunde Bewegung bewirkt',
    age: 3,
    text: `
      <p>Es muss kein Marathon sein. Schon 30 Minuten zügiges Gehen am Tag tun Herz und Kreislauf gut. Auch der Schlaf wird oft besser, und der Kopf wird frei.</p>
      <h3>So fällt der Anfang leicht</h3>
      <ul>
        <li>Steigen Sie eine Haltestelle früher aus und gehen Sie den Rest zu Fuß.</li>
        <li>Verabreden Sie sich zum Spazierengehen. Zu zweit sagt man seltener ab.</li>
        <li>Gehen Sie auch bei Wolken hinaus. Das Tageslicht macht trotzdem wach.</li>
      </ul>
      <h3>Auf den eigenen Körper hören</h3>
      <p>Sie haben sich lange nicht bewegt, sind krank oder nehmen regelmäßig Medikamente? Dann sprechen Sie vorher mit Ihrer Ärztin oder Ihrem Arzt. Steigern Sie sich langsam: Wenn Sie sich beim Gehen noch unterhalten können, stimmt das Tempo.</p>
      <p>Weitere Anregungen finden Sie im Bereich „Gesundheit“.</p>`,
  }),
  news({
    name: 'aa-rechnungen-senden',
    tag: 'Heltrava',
    photo: 'YoungManInRedJacketWalkingWithMobile',
    alt: 'Ein Mann in roter Jacke geht mit dem Handy in der Hand spazieren',
    title: 'Rechnung fotografieren, senden, fertig',
    age: 12,
    text: `
      <p>Ihre Arztrechnung muss nicht in den Briefkasten. Mit der Heltrava ist sie in wenigen Minuten bei uns, ohne Porto und Papier.</p>
      ${inlinePicture('illustrations/barcode-both', 'Eine Rechnung mit zwei Barcodes')}
      <h3>Drei Wege führen zu uns</h3>
      <ul>
        <li><b>Foto:</b> Legen Sie die Rechnung auf einen dunklen Untergrund. Die App löst von selbst aus, sobald sie den Rand erkennt.</li>
        <li><b>Barcode:</b> Trägt die Rechnung die beiden Codes eA und eP, scannen Sie einfach beide. Ein Foto brauchen wir dann nicht.</li>
        <li><b>PDF:</b> Haben Sie die Rechnung per E-Mail bekommen? Dann wählen Sie die Datei direkt aus.</li>
      </ul>
      <p>Danach sehen Sie im Postfach, wie weit wir sind. Sobald wir Ihre Unterlagen geprüft haben, finden Sie dort auch Ihre Leistungsabrechnung.</p>
      <p><b>Gut zu wissen:</b> Bewahren Sie die Originale auf, bis Ihre Abrechnung da ist.</p>`,
  }),
  news({
    name: 'aa-sicher-in-die-berge',
    tag: 'Reise',
    photo: 'GirlOnMountain',
    alt: 'Eine Wanderin steht mit erhobenen Armen auf einem Gipfel',
    title: 'Gut versichert in den Bergen unterwegs',
    age: 21,
    text: `
      <p>Ob Wandern, Klettern oder Skifahren: In den Bergen kann ein falscher Schritt genügen. Prüfen Sie deshalb vor der Reise kurz Ihren Schutz.</p>
      <h3>Das gehört ins Gepäck</h3>
      <ul>
        <li>eine Bescheinigung für Ihren Auslandsaufenthalt</li>
        <li>Ihre Versicherungsnummer</li>
        <li>die Nummer unseres Auslandsservice</li>
        <li>Ihre Medikamente mit einer Kopie des Rezepts</li>
      </ul>
      <h3>Wenn etwas passiert</h3>
      <p>Rufen Sie bei einem Notfall zuerst die Rettung. Müssen Sie ins Krankenhaus, melden Sie sich bitte möglichst früh bei uns. Unser Auslandsservice ist 24 Stunden täglich für Sie da.</p>
      <p>Lassen Sie sich vor Ort eine aufgeschlüsselte Rechnung geben. Ein Beleg der Kartenzahlung allein reicht leider nicht aus.</p>
      <p>Die Bescheinigung für Ihre Reise fordern Sie im Bereich „Vertrag“ unter „Bescheinigungen“ an.</p>`,
  }),
  news({
    name: 'af-kind-krank',
    tag: 'Familie',
    photo: 'DadAndSon',
    alt: 'Ein Vater und sein Sohn stehen auf einem Hügel',
    title: 'Wenn das Kind krank ist: So hilft Ihr Schutz',
    age: 30,
    text: `
      <p>Fieber am Abend, und die Praxis hat geschlossen? Beim Gesundheitstelefon erreichen Sie rund um die Uhr medizinisches Fachpersonal. Es hilft Ihnen einzuschätzen, ob Sie bis zum Morgen warten können.</p>
      <h3>Arztgespräch per Video</h3>
      <p>Für viele Beschwerden genügt ein Gespräch per Video. Mit Kalvido sprechen Sie von zu Hause aus mit einer Ärztin oder einem Arzt. Das Rezept erhalten Sie digital.</p>
      <h3>Rechnungen für Ihr Kind</h3>
      <p>Ihr Kind ist in Ihrem Vertrag mitversichert? Dann wählen Sie beim Senden einfach seinen Namen aus. So ordnen wir die Rechnung gleich richtig zu.</p>
      <p><b>Im Notfall:</b> Bei Atemnot, Krampfanfall oder Bewusstlosigkeit rufen Sie bitte sofort die 112.</p>`,
  }),
  news({
    name: 'as-zahnvorsorge',
    tag: 'Zähne',
    photo: 'GirlWithRedJacket',
    alt: 'Eine Frau in roter Jacke blickt über ein Tal',
    title: 'Professionelle Zahnreinigung: Was übernimmt Ihre Zusatzversicherung?',
    age: 26,
    text: `
      <p>Gesetzliche Krankenkassen zahlen für die professionelle Zahnreinigung nichts oder nur einen Teil. Viele unserer Zahntarife beteiligen sich an den Kosten.</p>
      <h3>So gehen Sie vor</h3>
      <ul>
        <li>Schauen Sie im Bereich „Vertrag“ in Ihre Tarifleistungen. Dort steht, wie viel wir im Jahr erstatten.</li>
        <li>Bezahlen Sie die Rechnung der Praxis wie gewohnt.</li>
        <li>Hat Ihre Krankenkasse etwas dazugegeben? Dann senden Sie uns bitte auch ihren Bescheid.</li>
      </ul>
      <p>Planen Sie eine größere Behandlung, etwa eine Krone? Senden Sie uns vorher den Heil- und Kostenplan. Wir sagen Ihnen dann, womit Sie rechnen können.</p>`,
  }),
  news({
    name: 'ef-krankentagegeld',
    tag: 'Vorsorge',
    photo: 'Boot',
    alt: 'Ein Segelboot auf einem See in der Abendsonne',
    title: 'Mehr Gehalt? Prüfen Sie Ihr Krankentagegeld',
    age: 17,
    text: `
      <p>Wer länger krank ist, bekommt nach einigen Wochen kein Gehalt mehr. Dann springt das Krankentagegeld ein. Es hilft aber nur, wenn seine Höhe zu Ihrem Einkommen passt.</p>
      <h3>Wann sich ein Blick lohnt</h3>
      <ul>
        <li>Ihr Gehalt ist gestiegen.</li>
        <li>Sie haben den Arbeitgeber gewechselt.</li>
        <li>Sie haben sich selbstständig gemacht.</li>
        <li>Miete oder Kreditrate sind höher als früher.</li>
      </ul>
      <p>Oft können Sie Ihr Tagegeld ohne neue Gesundheitsprüfung anpassen, wenn Sie sich bald nach der Änderung melden. Ihr Vermögensberater rechnet gerne mit Ihnen nach. Sie finden ihn im Menü unter „Ihr Vermögensberater“.</p>`,
  }),
  news({
    name: 'da-persoenlich-fuer-sie-da',
    tag: 'Service',
    photo: 'WomanWithRedScarfMakingVideoCallOutdoor',
    alt: 'Eine Frau mit rotem Schal sitzt im Freien auf einer Bank',
    title: 'Fragen zu Ihrem Vertrag? Wir sind direkt für Sie da',
    age: 34,
    text: `
      <p>Sie haben Ihren Vertrag direkt bei uns abgeschlossen. Deshalb kümmern auch wir uns persönlich um Ihre Fragen.</p>
      <h3>So erreichen Sie uns</h3>
      <ul>
        <li>telefonisch von Montag bis Freitag zwischen 8:00 und 19:00 Uhr</li>
        <li>schriftlich über das Menü unter „Hilfe &amp; Kontakt“</li>
      </ul>
      <p>Halten Sie am besten Ihre Versicherungsnummer bereit. Sie steht im Bereich „Vertrag“ und auf jedem unserer Briefe.</p>
      <p>Vieles erledigen Sie auch selbst in wenigen Minuten: eine neue Adresse mitteilen, eine Bescheinigung anfordern oder den Stand Ihrer Erstattung ansehen.</p>`,
  }),
  news({
    name: 'ba-gemeinsam-mit-ihrem-makler',
    tag: 'Service',
    photo: 'GuyWithKid',
    alt: 'Ein Vater trägt sein Kind auf den Schultern',
    title: 'Heirat, Kind, neuer Beruf: Passt Ihr Schutz noch?',
    age: 34,
    text: `
      <p>Das Leben ändert sich, und manchmal sollte sich der Vertrag mitändern. Nehmen Sie sich einmal im Jahr eine Viertelstunde Zeit dafür.</p>
      <h3>Diese Fragen helfen</h3>
      <ul>
        <li>Ist jemand in Ihrer Familie neu dazugekommen?</li>
        <li>Hat sich Ihr Einkommen deutlich verändert?</li>
        <li>Arbeiten oder leben Sie künftig länger im Ausland?</li>
        <li>Ist Ihre Selbstbeteiligung noch so, wie Sie es möchten?</li>
      </ul>
      <p>Haben Sie eine Frage mit „Ja“ beantwortet? Dann sprechen Sie mit Ihrem Versicherungsmakler. Er kennt Ihre Verträge und findet mit Ihnen die passende Lösung.</p>`,
  }),
];

/**
 * All items go into this one collection, whatever their audience; nothing is filtered here, so the
 * prefix in the name is what remains to tell readers apart. The key has neither slash nor point,
 * so `byId` leaves it as it is and `readCollection('all-news')` finds it. The setting for
 * announcements does not affect it, because that empties only ids ending in
 * '-schliessbare-stoerer'. `byId` puts all areas into one map where a later entry replaces an
 * earlier one, so a collection of the same id among the notices would take the place of this one.
 */
export const collections = { 'all-news': collection('all-news', 'Heltrava News', NEWS) };
