// @ts-check
import { infoBox, jumpButton } from '../nodes.mjs';
import { flatRateBenefit } from './flat-rate-benefit.mjs';

/**
 * `flatRateBenefit` is the same object that index.mjs also publishes as a single article, so an
 * edit to it shows in both places. `toArticle` runs on it twice without harm, as it spreads the
 * entry into a new object and leaves the original alone. Its segment begins with 005, so it
 * belongs between 003 and 006, and 004 is unused. The example under '002selbstbeteiligung' has to
 * add up: of 600 euros, the 400 from March use up all but 200, so 300 of the 500 from July are
 * paid out. Change one amount and the others must follow.
 */
export const premium = {
  segment: '004beitrag',
  title: 'Beitrag und Erstattung',
  articles: [
    {
      segment: '001abrechnung',
      title: 'Ihre Leistungs&shy;abrechnung lesen',
      icon: 'receipt',
      text: `
        <p>Zu jeder Rechnung zeigen wir Ihnen zwei Beträge: was die Praxis berechnet hat und was wir erstatten.</p>
        <p>Sind beide verschieden, finden Sie den Grund unter der Aufstellung bei den Anmerkungen. Häufige Gründe sind die Selbstbeteiligung oder ein vereinbarter Erstattungssatz.</p>
        ${infoBox('Nicht einverstanden?', 'Rufen Sie uns an oder schreiben Sie uns. Wir sehen uns die Abrechnung gerne noch einmal gemeinsam mit Ihnen an.')}`,
    },
    {
      segment: '002selbstbeteiligung',
      title: 'Selbst&shy;beteiligung',
      icon: 'coins',
      text: `
        <p>Mit einer Selbstbeteiligung tragen Sie einen Teil der Kosten selbst und zahlen dafür weniger Beitrag. Sie gilt für jede versicherte Person und beginnt jedes Kalenderjahr neu.</p>
        <p><b>Beispiel:</b> Sie haben 600 Euro Selbstbeteiligung vereinbart. Im März reichen Sie Rechnungen über 400 Euro ein, im Juli über weitere 500 Euro. Dann erhalten Sie im Juli 300 Euro von uns.</p>
        ${infoBox('Trotzdem einreichen', 'Senden Sie uns auch Rechnungen unter Ihrer Selbstbeteiligung. Nur so können wir sie anrechnen.')}`,
    },
    {
      segment: '003beitragsanpassung',
      title: 'Warum sich Beiträge ändern',
      icon: 'gauge',
      text: `
        <p>Wir prüfen jedes Jahr, ob die Beiträge noch zu den Kosten passen. Neue Behandlungen und Medikamente helfen vielen Menschen, sie sind aber oft teurer als die alten. Außerdem leben wir alle länger.</p>
        <p>Weichen die Kosten deutlich ab, müssen wir den Beitrag anpassen. Jede Änderung prüft ein unabhängiger Treuhänder. Sie erhalten rechtzeitig einen Brief mit der Begründung.</p>
        ${infoBox('Beitrag zu hoch?', 'Sie können in einen anderen Tarif wechseln oder die Selbstbeteiligung ändern. Wir beraten Sie gerne.')}`,
    },
    flatRateBenefit,
    {
      segment: '006steuer',
      title: 'Beiträge und Steuer',
      icon: 'bank',
      text: `
        <p>Einen großen Teil Ihrer Beiträge zur Kranken- und Pflegeversicherung können Sie in der Steuererklärung angeben.</p>
        <p>Die Beiträge zu einer Vollversicherung melden wir jedes Jahr direkt an Ihr Finanzamt. Für eine Zusatzversicherung fordern Sie die Bescheinigung bitte in der Heltrava an.</p>
        ${jumpButton('Bescheinigung anfordern', 'BESCHEINIGUNGEN')}`,
    },
  ],
};
