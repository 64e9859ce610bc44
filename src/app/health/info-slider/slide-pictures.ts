/** Icons by the names that the text table uses. */
export const SLIDE_ICONS: Partial<Record<string, string>> = {
  'contact-search': 'stethoscope-duotone',
  medication: 'pill-duotone',
  'health-consultation': 'clipboard-text-duotone',
  diploma: 'clipboard-text-duotone',
  clipboard: 'clipboard-text-duotone',
  'hospital-search': 'hospital-duotone',
  'dental-check': 'tooth-duotone',
  calendar: 'calendar-check-duotone',
  'medical-check-up': 'heartbeat-duotone',
  heartbeat: 'heartbeat-duotone',
  vaccination: 'syringe-duotone',
  badge: 'medal-duotone',
  present: 'gift-duotone',
  invoice: 'receipt-duotone',
  vitalScan: 'watch-duotone',
  heartInHands: 'hand-heart-duotone',
  family: 'users-three-duotone',
  outdoor: 'map-trifold-duotone',
  onlineDoctor: 'video-conference-duotone',
  healthExplained: 'book-open-text-duotone',
  specialists: 'headset-duotone',
  'ega-1': 'device-mobile-duotone',
  'ega-2': 'lock-key-duotone',
  'appstore-ios': 'app-store-logo-fill',
  'appstore-android': 'google-play-logo-fill',
};

/** Partners that show their own sign. */
export const SLIDE_SIGNS: Partial<Record<string, string>> = {
  'ega-3': 'health-record',
  zelv: 'zelv',
  qarnApp: 'qarn',
  tzorApp: 'tzor',
};

/**
 * One entry in the lists below. Its place in a list, not the entry itself, yields the number that
 * is reported for a tap: on the card with three networks Facebook is 1, Instagram 2 and YouTube 3.
 */
interface Network {
  icon: string;
  /**
   * The slider test finds the icons by an aria-label equal to this name, so the two have to change
   * together.
   */
  name: string;
}
const facebook: Network = { icon: 'facebook-logo-fill', name: 'Facebook' };
const instagram: Network = { icon: 'instagram-logo-fill', name: 'Instagram' };
const youtube: Network = { icon: 'youtube-logo-fill', name: 'YouTube' };
/**
 * Has the same name as the entry above but another icon, for the card where YouTube stands alone.
 * YouTube is thus first in one list and third in the other, so a position means a network only
 * together with its list.
 */
const youtubeOnScreen: Network = { icon: 'monitor-play-duotone', name: 'YouTube' };

/** The networks on a social-media card, from left to right. */
export const SLIDE_NETWORKS: Partial<Record<string, Network[]>> = {
  'socialmedia-y': [youtubeOnScreen],
  'socialmedia-fiy': [facebook, instagram, youtube],
};
