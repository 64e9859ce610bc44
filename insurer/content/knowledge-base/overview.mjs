// @ts-check
import { infoBox, jumpButton } from '../nodes.mjs';

/**
 * Besides its articles, this topic gives its title and segment to the table of contents, which
 * index.mjs builds from the whole list of topics. The first two articles explain the same subject
 * for the two kinds of cover, '001vv…' for full and '002zv…' for supplementary, and their order of
 * steps differs: with supplementary cover the statutory fund comes first. '004versicherungsschein'
 * is for everyone, because its letters after the digits are 've' and not 'vv'. Since two articles
 * carry no mark, the topic keeps content for either group; a topic left with marked articles of
 * one kind would be empty for the other. Titles may hold `&shy;`, a soft hyphen that shows only
 * where a long word breaks, so they are HTML and not plain text.
 */
export const overview = {
  segment: '001ueberblick',
  title: 'Ihre Versicherung im Überblick',
  articles: [
    {
      segment: '001vvgrundlagen',
      title: 'So funktioniert Ihre Voll&shy;versicherung',
      icon: 'shield-check',
      text: `
        <p>Als Privatversicherte oder Privatversicherter haben Sie einen eigenen Vertrag mit uns. Was darin vereinbart ist, gilt dauerhaft.</p>
        <ol>
          <li>Sie gehen in die Praxis Ihrer Wahl.</li>
          <li>Die Praxis schickt Ihnen eine Rechnung.</li>
          <li>Sie senden uns die Rechnung mit der Heltrava.</li>
          <li>Wir prüfen sie und überweisen Ihnen die Erstattung.</li>
        </ol>
        <p>Die Rechnung bezahlen Sie selbst. Meist haben Sie dafür 30 Tage Zeit. Senden Sie uns die Rechnung gleich, ist das Geld oft schon vorher auf Ihrem Konto.</p>
        ${infoBox('Im Krankenhaus', 'Größere Beträge rechnet das Krankenhaus auf Wunsch direkt mit uns ab.')}
        ${jumpButton('Jetzt Rechnung einreichen', 'EINREICHEN')}`,
    },
    {
      segment: '002zvgrundlagen',
      title: 'So ergänzt Ihre Zusatz&shy;versicherung die Krankenkasse',
      icon: 'shield-check',
      text: `
        <p>Ihre gesetzliche Krankenkasse zahlt die notwendige Behandlung. Ihre Zusatzversicherung übernimmt, was darüber hinausgeht: zum Beispiel einen besseren Zahnersatz oder ein Zweibettzimmer im Krankenhaus.</p>
        <p>Reichen Sie eine Rechnung immer zuerst bei Ihrer Krankenkasse ein, wenn sie sich beteiligt. Senden Sie uns danach die Rechnung und den Bescheid der Kasse.</p>
        ${infoBox('Was Ihr Tarif leistet', 'Alle versicherten Leistungen finden Sie im Bereich „Vertrag“.')}
        ${jumpButton('Zu meinem Versicherungsschutz', 'VERSICHERUNGSSCHUTZ')}`,
    },
    {
      segment: '003begriffe',
      title: 'Wichtige Begriffe einfach erklärt',
      icon: 'book-open-text',
      text: `
        <p>Manche Wörter begegnen Ihnen in unseren Briefen immer wieder. Das bedeuten sie:</p>
        <table>
          <tr><th>Begriff</th><th>Bedeutung</th></tr>
          <tr><td>Tarif</td><td>Er legt fest, welche Kosten wir übernehmen.</td></tr>
          <tr><td>Selbst&shy;beteiligung</td><td>Diesen Betrag tragen Sie im Jahr selbst.</td></tr>
          <tr><td>Versicherungs&shy;nehmer</td><td>Diese Person hat den Vertrag mit uns geschlossen.</td></tr>
          <tr><td>Versicherte Person</td><td>Für ihre Gesundheit gilt der Schutz, zum Beispiel für Ihr Kind.</td></tr>
          <tr><td>Nachtrag</td><td>So heißt der neue Versicherungsschein nach einer Änderung.</td></tr>
        </table>`,
    },
    {
      segment: '004versicherungsschein',
      title: 'Das steht in Ihrem Versicherungs&shy;schein',
      icon: 'file-text',
      text: `
        <p>Der Versicherungsschein ist der Nachweis über Ihren Vertrag. Darin stehen die versicherten Personen, ihre Tarife, der Beginn und der Beitrag.</p>
        <p>Auch persönliche Vereinbarungen finden Sie dort. Das kann ein Zuschlag sein oder eine Leistung, die nicht versichert ist. Heben Sie das Dokument deshalb gut auf.</p>
        <p>Sie finden Ihren Versicherungsschein nicht mehr? Dann fordern Sie einfach einen aktuellen Nachtrag an.</p>
        ${jumpButton('Nachtrag anfordern', 'BESCHEINIGUNGEN')}`,
    },
  ],
};
