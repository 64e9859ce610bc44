import { EMPTY_CHOICE, KeyValueEntry } from '../../../ui/choices/key-value-entry.model';

/** What a question to the insurer may be about. */
export const CONTACT_SCOPES: readonly KeyValueEntry[] = [
  EMPTY_CHOICE,
  'Allgemein',
  'Postfach',
  'Senden von Dokumenten',
  'Vertrag',
  'Gesundheit',
  'Aktivierung',
  'Sonstiges',
].map(name => ({ key: name, value: name }));

/** By the support topic with which the user has come. For any other the user chooses. */
export const SCOPE_OF_TOPIC: Readonly<Record<string, string | undefined>> = {
  general: 'Allgemein',
  postbox: 'Postfach',
  submissionDetails: 'Postfach',
  serviceRequestDetails: 'Postfach',
  submit: 'Senden von Dokumenten',
  contract: 'Vertrag',
  contractDontAsk: 'Vertrag',
  contractDetails: 'Vertrag',
  health: 'Gesundheit',
  activation: 'Aktivierung',
};
