// @ts-check
import { infoBox, jumpButton } from '../nodes.mjs';

/**
 * `knowledge-base/index.mjs` builds the key '1x1/005lebenslagen' from this segment, and `byId`
 * makes '1x1--005lebenslagen' of it, so renaming the segment changes the id under which the topic
 * is found. Only '003vvarbeitgeber' is limited, to full cover; the other three articles are for
 * everyone. The second argument of `jumpButton` is independent of the label: two different labels
 * here share 'BESCHEINIGUNGEN', so a label can be reworded without touching it. The texts are
 * HTML, which is why the ampersand in „Hilfe &amp; Kontakt“ is written as an entity, even inside
 * the argument of `infoBox`.
 */
export const changes = {
  segment: '005lebenslagen',
  title: 'Wenn sich etwas ändert',
  articles: [
    {
      segment: '001umzug',
      title: 'Umzug oder neuer Name',
      icon: 'mailbox',
      text: `
        <p>Teilen Sie uns Ihre neue Adresse oder Ihren neuen Namen bitte gleich mit. So kommen unsere Briefe und Ihre Erstattungen sicher bei Ihnen an.</p>
        <p>Im Bereich „Vertrag“ finden Sie dafür den Punkt „Persönliche Daten ändern“. Nachweise brauchen wir in der Regel nicht.</p>`,
    },
    {
      segment: '002kind',
      title: 'Ein Kind kommt',
      icon: 'users-three',
      text: `
        <p>Herzlichen Glückwunsch! Sie möchten Ihr Kind bei uns versichern? Melden Sie es innerhalb von zwei Monaten nach der Geburt an. Dann ist es meist ohne Gesundheitsprüfung ab dem ersten Tag geschützt.</p>
        <p>Voraussetzung ist, dass ein Elternteil am Tag der Geburt seit mindestens drei Monaten bei uns versichert ist und der Schutz des Kindes nicht höher ist als der dieses Elternteils.</p>
        ${infoBox('Das brauchen wir', 'Eine Kopie der Geburtsurkunde genügt. Sie können sie einfach fotografieren.')}
        ${jumpButton('Geburtsurkunde senden', 'EINREICHEN')}`,
    },
    {
      segment: '003vvarbeitgeber',
      title: 'Neuer Arbeitgeber',
      icon: 'briefcase',
      text: `
        <p>Ihr Arbeitgeber zahlt einen Zuschuss zu Ihrer Krankenversicherung. Dafür braucht er eine Bescheinigung über Ihren Beitrag. Fordern Sie diese am besten vor Ihrem ersten Arbeitstag an.</p>
        <p>Hat sich Ihr Einkommen verändert? Dann prüfen Sie bitte auch die Höhe Ihres Krankentagegelds.</p>
        ${jumpButton('Bescheinigung anfordern', 'BESCHEINIGUNGEN')}`,
    },
    {
      segment: '004reise',
      title: 'Urlaub und längere Aufenthalte im Ausland',
      icon: 'suitcase-rolling',
      text: `
        <p>Auf den meisten Urlaubsreisen sind Sie gut geschützt. Wie lange und in welchen Ländern Ihr Schutz gilt, steht in Ihren Tarifleistungen.</p>
        <p>Sie möchten länger im Ausland arbeiten, studieren oder leben? Sprechen Sie bitte vorher mit uns, damit keine Lücke entsteht.</p>
        ${infoBox('Für den Notfall', 'Speichern Sie die Nummer unseres Auslandsservice in Ihrem Handy. Sie finden sie im Menü unter „Hilfe &amp; Kontakt“.')}
        ${jumpButton('Reisebescheinigung anfordern', 'BESCHEINIGUNGEN')}`,
    },
  ],
};
