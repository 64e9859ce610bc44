// @ts-check
import { infoBox, jumpButton } from '../nodes.mjs';

/**
 * One button string shared by the first four articles below, so a new label or target here changes
 * all four at once. The last two articles lead elsewhere and build their own buttons. The constant
 * has to be declared above `benefits`: the template literals there are filled in while the module
 * loads, and reading a `const` before its declaration throws a ReferenceError, which would stop
 * the whole knowledge base from loading. The overview topic builds a button with the same two
 * arguments on its own, so that one does not follow a change made here.
 */
const cover = jumpButton('Zu meinem Versicherungsschutz', 'VERSICHERUNGSSCHUTZ');

/**
 * The audience of an article sits in its segment, straight after the three digits.
 * '002vvkrankenhaus' is limited to full cover and '003zvkrankenhaus' to supplementary cover, which
 * is why two entries can share a title and an icon while their texts differ on who pays for the
 * general treatment. '004zaehne' and '006krankentagegeld' have other letters there and are for
 * everyone. In '005vvvorsorge' the first two v are the mark and the third begins the word, so
 * dropping one would leave 'vo' and open the article to everyone. `toArticle` also uses the
 * segment as the article's name.
 */
export const benefits = {
  segment: '003leistungen',
  title: 'Ihre Leistungen verstehen',
  articles: [
    {
      segment: '001vvbeimarzt',
      title: 'Beim Arzt: Wie Rechnungen entstehen',
      icon: 'stethoscope',
      text: `
        <p>Ärztinnen und Ärzte rechnen nach der Gebührenordnung für Ärzte (GOÄ) ab. Für jede Leistung gibt es einen Grundbetrag. Er wird mit einem Faktor malgenommen, je nach Aufwand.</p>
        <table>
          <tr><th>Leistung</th><th>üblich bis</th><th>höchstens</th></tr>
          <tr><td>Persönliche Leistungen</td><td>2,3-fach</td><td>3,5-fach</td></tr>
          <tr><td>Technische Leistungen</td><td>1,8-fach</td><td>2,5-fach</td></tr>
          <tr><td>Laborleistungen</td><td>1,15-fach</td><td>1,3-fach</td></tr>
        </table>
        <p>Liegt der Faktor über dem üblichen Wert, muss die Praxis das auf der Rechnung begründen.</p>
        ${infoBox('Vereinbarung über ein höheres Honorar', 'Fragen Sie uns, bevor Sie unterschreiben. Nicht jeder Tarif übernimmt mehr als den Höchstsatz.')}
        ${cover}`,
    },
    {
      segment: '002vvkrankenhaus',
      title: 'Im Krankenhaus',
      icon: 'bed',
      text: `
        <p>Vor einem geplanten Aufenthalt genügt ein Blick in Ihre Tarifleistungen. Dort steht, ob ein Ein- oder Zweibettzimmer und die Behandlung durch die Chefärztin oder den Chefarzt versichert sind.</p>
        <p>Legen Sie bei der Aufnahme Ihre Valdoria Karte vor. Das Krankenhaus kann die allgemeinen Kosten dann direkt mit uns abrechnen.</p>
        ${infoBox('Privatklinik oder Kur?', 'Bitte holen Sie vorher unsere schriftliche Zusage ein.')}
        ${cover}`,
    },
    {
      segment: '003zvkrankenhaus',
      title: 'Im Krankenhaus',
      icon: 'bed',
      text: `
        <p>Die allgemeine Behandlung zahlt Ihre Krankenkasse. Ihre Zusatzversicherung kommt für die Wahlleistungen auf, die Sie vereinbart haben: etwa ein Ein- oder Zweibettzimmer oder die Behandlung durch die Chefärztin oder den Chefarzt.</p>
        <p>Sagen Sie bei der Aufnahme, welche Wahlleistungen Sie wünschen, und nennen Sie uns als Versicherung. Oft rechnet das Krankenhaus dann direkt mit uns ab.</p>
        ${cover}`,
    },
    {
      segment: '004zaehne',
      title: 'Beim Zahnarzt',
      icon: 'tooth',
      text: `
        <p>Ihr Tarif unterscheidet meist drei Bereiche. Jeder hat seinen eigenen Erstattungssatz:</p>
        <ul>
          <li><b>Vorsorge:</b> Kontrolle und professionelle Zahnreinigung</li>
          <li><b>Zahnbehandlung:</b> zum Beispiel Füllungen und Wurzelbehandlungen</li>
          <li><b>Zahnersatz:</b> Kronen, Brücken, Implantate und Prothesen</li>
        </ul>
        <p>In den ersten Jahren ist die Erstattung für Zahnersatz oft begrenzt. Nach einem Unfall gilt diese Grenze in der Regel nicht.</p>
        ${cover}`,
    },
    {
      segment: '005vvvorsorge',
      title: 'Vorsorge und Impfungen',
      icon: 'syringe',
      text: `
        <p>Viele Krankheiten lassen sich gut behandeln, wenn man sie früh erkennt. Deshalb übernehmen wir die gesetzlich eingeführten Vorsorgeuntersuchungen und die empfohlenen Schutzimpfungen im Rahmen Ihres Tarifs.</p>
        <p>Welche Untersuchung wann sinnvoll ist, sagt Ihnen das Team am Gesundheitstelefon.</p>
        ${jumpButton('Zum Bereich Gesundheit', 'GESUNDHEIT')}`,
    },
    {
      segment: '006krankentagegeld',
      title: 'Krankentagegeld: Wenn Sie länger krank sind',
      icon: 'calendar-check',
      text: `
        <p>Angestellte erhalten im Krankheitsfall in der Regel sechs Wochen lang weiter ihr Gehalt. Danach zahlen wir das vereinbarte Krankentagegeld. Bei Selbstständigen kann es früher beginnen.</p>
        <ol>
          <li>Melden Sie uns die Arbeitsunfähigkeit spätestens an dem Tag, ab dem Sie Geld von uns erhalten.</li>
          <li>Senden Sie uns dazu die Bescheinigung Ihrer Praxis.</li>
          <li>Lassen Sie die Bescheinigung verlängern, solange Sie krank sind.</li>
        </ol>
        ${infoBox('Wieder gesund?', 'Bitte sagen Sie uns kurz Bescheid, ab wann Sie wieder arbeiten.')}
        ${jumpButton('Arbeitsunfähigkeit melden', 'EINREICHEN')}`,
    },
  ],
};
