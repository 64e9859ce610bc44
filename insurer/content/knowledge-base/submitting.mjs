// @ts-check
import { infoBox, jumpButton } from '../nodes.mjs';
import { inlinePicture } from '../pictures.mjs';

/**
 * All seven articles below insert this button, so its label and target are changed here and
 * nowhere else in the topic. It is called once, while the module loads, and the finished string is
 * copied into each text. That also fixes its place: it has to be declared before `submitting`,
 * whose templates read it at once. The label is general on purpose of use, fitting invoices,
 * prescriptions and photos alike; an article that needs other words, as the overview does with
 * 'Jetzt Rechnung einreichen', has to call `jumpButton` itself.
 */
const submit = jumpButton('Jetzt einreichen', 'EINREICHEN');

/**
 * None of these segments has 'vv' or 'zv' after its digits, so all seven articles are for everyone
 * and the texts must fit both kinds of cover. That is why the article on dental work adds a box
 * for readers with statutory insurance instead of being split in two. Once a rule holds for one
 * group alone, the way to separate it is a pair of marked entries, as in the benefits topic.
 * `icon` is a bare name here: `toArticle` takes it out of the entry and turns it into the
 * article's only picture. The barcode illustration is inserted by path and also appears in the
 * news.
 */
export const submitting = {
  segment: '002richtigeinreichen',
  title: 'Richtig einreichen',
  articles: [
    {
      segment: '001arztrechnung',
      title: 'Arztrechnungen',
      icon: 'stethoscope',
      text: `
        <p>Bitte senden Sie uns alle Seiten der Rechnung. Auf diese Angaben kommt es an:</p>
        <ul>
          <li>Name der behandelten Person</li>
          <li>Diagnose</li>
          <li>Datum und Art der Behandlung</li>
          <li>Ziffern der Gebührenordnung mit den Beträgen</li>
        </ul>
        ${inlinePicture('illustrations/barcode-both', 'Eine Rechnung mit zwei Barcodes')}
        <p>Trägt die Rechnung die beiden Barcodes eA und eP? Dann genügt es, wenn Sie diese scannen.</p>
        ${infoBox('Noch nicht bezahlt?', 'Das macht nichts. Sie können uns die Rechnung senden, sobald Sie sie erhalten haben.')}
        ${submit}`,
    },
    {
      segment: '002rezepte',
      title: 'Rezepte und Medikamente',
      icon: 'pill',
      text: `
        <p>Bezahlen Sie das Medikament in der Apotheke und lassen Sie sich den Preis auf das Rezept drucken. Dieses Rezept senden Sie uns.</p>
        <p>Haben Sie ein elektronisches Rezept? Dann bitten Sie die Apotheke um einen Ausdruck für Ihre Versicherung. Der Kassenbon allein reicht nicht aus.</p>
        ${infoBox('Tipp', 'Sammeln Sie Rezepte nicht zu lange. Thermopapier verblasst nach einigen Monaten.')}
        ${submit}`,
    },
    {
      segment: '003hilfsmittel',
      title: 'Brillen, Einlagen und andere Hilfsmittel',
      icon: 'eyeglasses',
      text: `
        <p>Wir benötigen die Verordnung Ihrer Ärztin oder Ihres Arztes und die Rechnung dazu. Bei einer Brille genügt oft die Rechnung, wenn darauf die Sehstärke steht.</p>
        <p>Ist das Hilfsmittel teuer, zum Beispiel ein Hörgerät oder ein Rollstuhl? Dann senden Sie uns bitte vor dem Kauf einen Kostenvoranschlag. So wissen Sie vorher, was wir übernehmen.</p>
        ${submit}`,
    },
    {
      segment: '004zahnbehandlung',
      title: 'Zahnersatz und größere Zahn&shy;behandlungen',
      icon: 'tooth',
      text: `
        <p>Vor einer Krone, einer Brücke oder einem Implantat erstellt die Praxis einen Heil- und Kostenplan. Senden Sie ihn uns, bevor die Behandlung beginnt.</p>
        <p>Wir rechnen aus, welchen Anteil wir voraussichtlich erstatten. Nach der Behandlung senden Sie uns die Rechnung mit den Belegen des Labors.</p>
        ${infoBox('Gesetzlich versichert?', 'Dann brauchen wir auch den Bescheid Ihrer Krankenkasse über den Festzuschuss.')}
        ${submit}`,
    },
    {
      segment: '005krankenhaus',
      title: 'Rechnungen aus dem Krankenhaus',
      icon: 'hospital',
      text: `
        <p>Nach einem Aufenthalt erhalten Sie oft mehrere Rechnungen: vom Krankenhaus selbst und von einzelnen Ärztinnen und Ärzten. Senden Sie uns jede Rechnung, sobald sie da ist.</p>
        <p>Das Krankenhaus rechnet direkt mit uns ab? Dann müssen Sie für diesen Teil nichts tun.</p>
        ${infoBox('Entlassungs&shy;bericht', 'Bitte senden Sie ihn nur, wenn wir Sie darum bitten.')}
        ${submit}`,
    },
    {
      segment: '006ausland',
      title: 'Behandlungen im Ausland',
      icon: 'airplane-tilt',
      text: `
        <p>Lassen Sie sich vor Ort eine Rechnung geben, auf der jede Leistung einzeln steht. Außerdem helfen uns:</p>
        <ul>
          <li>Rezepte für Arznei- und Hilfsmittel</li>
          <li>Nachweise über Ihre Reise, zum Beispiel Flugtickets</li>
          <li>Befunde und Zahlungsnachweise, falls vorhanden</li>
        </ul>
        <p>Die App fragt beim Senden nach den wichtigsten Angaben zur Reise und legt sie Ihren Dokumenten bei. Übersetzen müssen Sie in der Regel nichts.</p>
        ${submit}`,
    },
    {
      segment: '007fotos',
      title: 'So gelingen gute Fotos',
      icon: 'lightbulb',
      text: `
        <ul>
          <li><b>Untergrund:</b> dunkel und einfarbig</li>
          <li><b>Licht:</b> hell und ohne Schatten</li>
          <li><b>Papier:</b> glatt, ohne Knicke und Falten</li>
          <li><b>Ausschnitt:</b> das ganze Blatt mit allen Rändern</li>
        </ul>
        <p>Fotografieren Sie jede Seite einzeln. Sehen Sie sich die Bilder vor dem Senden noch einmal groß an. Was Sie gut lesen können, können auch wir bearbeiten.</p>
        ${submit}`,
    },
  ],
};
