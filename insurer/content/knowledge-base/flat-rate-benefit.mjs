// @ts-check
import { infoBox } from '../nodes.mjs';

/** Part of the knowledge base, and read on its own before an invoice could cost somebody the refund. */
export const flatRateBenefit = {
  segment: '005vvpauschalleistungen',
  title: 'Pauschal&shy;leistung: Geld zurück in gesunden Jahren',
  icon: 'gift',
  text: `
    <p>Einige unserer Tarife enthalten eine garantierte Beitragsrückerstattung, die Pauschalleistung. Sie erhalten sie, wenn Sie für ein ganzes Kalenderjahr keine Rechnungen zu Ihrer Vollversicherung einreichen.</p>
    <h3>Lohnt sich das Einreichen?</h3>
    <p>Sammeln Sie Ihre Rechnungen und vergleichen Sie am Jahresende:</p>
    <table>
      <tr><th>Ihre Rechnungen im Jahr</th><th>Das ist meist günstiger</th></tr>
      <tr><td>niedriger als die Pauschalleistung</td><td>selbst bezahlen und die Pauschalleistung erhalten</td></tr>
      <tr><td>höher als die Pauschalleistung</td><td>alle Rechnungen einreichen</td></tr>
    </table>
    <p>Maßgeblich ist das Jahr der Behandlung, nicht das Datum der Rechnung. Denken Sie auch an Ihre Selbstbeteiligung.</p>
    <h3>Das gefährdet Ihre Pauschalleistung nicht</h3>
    <p>Rechnungen zu anderen Tarifen, zum Beispiel zum Krankentagegeld oder zur Pflegeversicherung, können Sie jederzeit einreichen.</p>
    ${infoBox('Keine Sorge', 'Sie müssen nichts beantragen. Haben Sie Anspruch auf die Pauschalleistung, überweisen wir sie im folgenden Jahr automatisch.')}`,
};
