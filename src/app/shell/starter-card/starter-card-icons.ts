/** Icons by the names that the text table uses. */
export const STARTER_CARD_ICONS: Partial<Record<string, string>> = {
  iconBrimsola: 'device-mobile',
  iconKalvido: 'device-mobile',
  iconLornaq: 'device-mobile',
  iconDrevon: 'heartbeat',
  iconHealthPhone: 'phone-call',
  iconHotline: 'headset',
  iconHelp: 'chats-circle',
  iconHelpSmall: 'chats-circle',
  iconPhone: 'phone',
  iconQuestionmarkRound: 'question',
  iconQuestionmark: 'question-mark',
};

/** Partners that show their own sign. */
export const STARTER_CARD_PICTURES: Partial<Record<string, string>> = {
  iconMelvara: 'melvara',
  iconTerravine: 'terravine',
  iconQarn: 'qarn',
  iconEga: 'health-record',
};
