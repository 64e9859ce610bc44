/** Icons of the navigation cards, by the names that the text table uses. */
export const NAVIGATION_ICONS: Partial<Record<string, string>> = {
  Ega: 'folder-user-duotone',
  Consultation: 'stethoscope-duotone',
  Programs: 'person-simple-tai-chi-duotone',
  Phone: 'phone-call-duotone',
};
