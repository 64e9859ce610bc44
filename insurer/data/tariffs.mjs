// @ts-check
/**
 * The tariffs that the demo contracts are made of. The key is how the contracts name them; the rest is what the
 * app is told about them.
 */

/** @typedef {{ type: string, filename: string }} TariffDocument */
/**
 * @typedef {object} Benefit
 * @property {string} description
 * @property {string} value
 * @property {string} [information]
 * @property {string} [imageDisplayType]
 * @property {string} [textDisplayType]
 * @property {string} [linkTarget]
 * @property {string} [linkTitel]
 */
/** @typedef {{ key: string, label: string, badge: string, benefits: Benefit[] }} BenefitCategory */

/**
 * @param {string} description @param {string} value @param {string} imageDisplayType @param {string} [information]
 * @returns {Benefit}
 */
const benefit = (description, value, imageDisplayType, information = '') => ({
  description,
  value,
  information,
  imageDisplayType,
  textDisplayType: 'standard',
  linkTarget: '',
  linkTitel: '',
});

/** @param {string} name @param {string[]} types @returns {TariffDocument[]} */
const documents = (name, types) => types.map(type => ({ type, filename: `${name}-${type.toLowerCase()}.pdf` }));

/** What every tariff has unless it says otherwise. */
const PLAIN = {
  alternativeName: '',
  deductible: 0,
  monthlyPremium: 0,
  yearlyPremium: 0,
  payment: 0,
  paymentActive: false,
  hasTravelCoverage: false,
  hasFlatrateBenefit: false,
  hasIncapacity: false,
  tariffDocuments: /** @type {TariffDocument[]} */ ([]),
  benefitCategories: /** @type {BenefitCategory[]} */ ([]),
};

const SERVICES = {
  key: 'DIGITAL',
  label: 'Digitale Services',
  badge: 'Neu',
  benefits: [
    benefit('Gesundheitstelefon', 'Täglich rund um die Uhr', 'people-chief-doctor'),
    {
      ...benefit('Videosprechstunde', 'Ohne Zuzahlung', 'people-chief-doctor', 'Sie sprechen per Video mit einer Ärztin oder einem Arzt.'),
      linkTarget: 'www.kalvido.example',
      linkTitel: 'Zur Videosprechstunde',
    },
  ],
};

export const TARIFFS = {
  'Komfort 300': {
    ...PLAIN,
    name: 'Komfort 300',
    type: 'VV',
    label: 'Krankenvollversicherung',
    deductible: 300,
    monthlyPremium: 352.1,
    tariffDocuments: documents('komfort-300', ['T', 'L', 'B']),
    benefitCategories: [
      {
        key: 'TOP',
        label: 'Top-Leistungen',
        badge: '',
        benefits: [
          benefit('Zahnersatz', '80 %', 'dental-dentures', 'Wir erstatten 80 % der Kosten für Kronen, Brücken und Implantate.'),
          benefit('Sehhilfen', 'bis 400 € in zwei Jahren', 'eye-optician', 'Brillen und Kontaktlinsen, auch ohne Verordnung.'),
          benefit('Unterkunft im Krankenhaus', 'Zweibettzimmer', 'hospital-accomodation', 'Auch ohne medizinischen Grund.'),
        ],
      },
      SERVICES,
      {
        key: 'AMBULANT',
        label: 'Ambulante Behandlung',
        badge: '',
        benefits: [
          benefit('Ärztliche Behandlung', '100 %', 'people-chief-doctor', 'Bis zu den Höchstsätzen der Gebührenordnung.'),
          benefit('Heilpraktiker', '75 %, höchstens 1.000 € im Jahr', 'alternative-medicine'),
          benefit('Vorsorgeuntersuchungen', '100 %', 'calender', 'Ohne Anrechnung auf die Selbstbeteiligung.'),
        ],
      },
      {
        key: 'DENTAL',
        label: 'Zahnbehandlung',
        badge: '',
        benefits: [
          benefit('Zahnbehandlung', '100 %', 'dental-dentures'),
          benefit('Professionelle Zahnreinigung', 'zweimal im Jahr', 'dental-prophylaxis'),
        ],
      },
    ],
  },
  'Komfort 0': {
    ...PLAIN,
    name: 'Komfort 0',
    type: 'VV',
    label: 'Krankenvollversicherung',
    monthlyPremium: 178.4,
    tariffDocuments: documents('komfort-0', ['T', 'L']),
    benefitCategories: [
      {
        key: 'TOP',
        label: 'Top-Leistungen',
        badge: '',
        benefits: [benefit('Kieferorthopädie', '90 %', 'dental-dentures', 'Für Behandlungen, die vor dem 18. Geburtstag beginnen.')],
      },
      SERVICES,
    ],
  },
  'Tagegeld 43': {
    ...PLAIN,
    name: 'Tagegeld 43',
    type: 'KT',
    label: 'Krankentagegeld',
    monthlyPremium: 33.4,
    payment: 110,
    hasIncapacity: true,
    tariffDocuments: documents('tagegeld-43', ['T']),
  },
  'Pflege Pflicht': {
    ...PLAIN,
    name: 'Pflege Pflicht',
    type: 'PV',
    label: 'Pflegeversicherung',
    monthlyPremium: 48.5,
    tariffDocuments: documents('pflege-pflicht', ['T', 'X']),
  },
  'Zahn Plus': {
    ...PLAIN,
    name: 'Zahn Plus',
    type: 'ZS',
    label: 'Zahnschutz',
    monthlyPremium: 27.9,
    tariffDocuments: documents('zahn-plus', ['T']),
    benefitCategories: [
      {
        key: 'TOP',
        label: 'Top-Leistungen',
        badge: '',
        benefits: [benefit('Zahnersatz', '90 %', 'dental-dentures', 'Zusammen mit Ihrer Krankenkasse.')],
      },
    ],
  },
  'Klinik Privat': {
    ...PLAIN,
    name: 'Klinik Privat',
    type: 'KHS',
    label: 'Krankenhausschutz',
    monthlyPremium: 41.2,
    tariffDocuments: documents('klinik-privat', ['T', 'L']),
    benefitCategories: [
      {
        key: 'TOP',
        label: 'Top-Leistungen',
        badge: '',
        benefits: [benefit('Behandlung durch die Chefärztin oder den Chefarzt', '100 %', 'people-chief-doctor')],
      },
    ],
  },
  'Vorsorge Pauschal': {
    ...PLAIN,
    name: 'Vorsorge Pauschal',
    type: 'ZV',
    label: 'Zusatzversicherung',
    monthlyPremium: 12.8,
    hasFlatrateBenefit: true,
    tariffDocuments: documents('vorsorge-pauschal', ['T']),
  },
  // The travel tariffs name an insurance duration in days as their payment.
  'Reise Welt': {
    ...PLAIN,
    name: 'Reise Welt',
    type: 'RS',
    label: 'Reiseschutz',
    yearlyPremium: 18.5,
    payment: 56,
    hasTravelCoverage: true,
    tariffDocuments: documents('reise-welt', ['T']),
    benefitCategories: [{ key: 'TOP', label: 'Top-Leistungen', badge: '', benefits: [benefit('Rücktransport', 'weltweit', 'abroad')] }],
  },
  'Betrieb Gesund 600': {
    ...PLAIN,
    name: 'Betrieb Gesund 600',
    alternativeName: 'Gesundheitsbudget 600 €',
    type: 'ZV',
    label: 'Betriebliche Krankenversicherung',
    payment: 600,
    tariffDocuments: documents('betrieb-gesund-600', ['T']),
    benefitCategories: [
      {
        key: 'TOP',
        label: 'Top-Leistungen',
        badge: '',
        benefits: [benefit('Gesundheitsbudget', '600 € im Jahr', 'payment', 'Frei für Sehhilfen, Vorsorge, Zahnersatz und Heilmittel.')],
      },
    ],
  },
};

/** @typedef {keyof typeof TARIFFS} TariffName */
