/** What the choice of a person is for; whoever opens that page hands it over. */
export interface PartnerProcessNavigationState {
  selectedProcess?: 'changeAddress' | 'changePartnerName';
}
