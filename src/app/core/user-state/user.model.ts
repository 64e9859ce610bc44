import { HealthContract, ReducedPerson } from '../../backend/contracts/contracts.model';
import { UserContractSalesSupport } from '../../backend/customer/customer.model';

/** The signed-in user during one run. Never stored: it holds the password. */
export interface UserStateModel {
  nameOfUser?: string;
  firstName?: string;
  lastName?: string;
  dateOfBirth: string;
  sex: string;
  /** "0" no activation code requested, "1" requested, "2" account activated */
  authLevel: string;
  postboxActivated?: boolean;
  /** Since the last login the insurer has told which consents it has. Before that, a missing one may exist. */
  postboxConsentRead?: boolean;
  npsConsented?: boolean;
  evkConsented?: boolean;
  dseConsentNeeded?: boolean;
  /** The user has given it in this run. The insurer may still ask for it until the next one. */
  dseConsentGiven?: boolean;
  advertisingConsented?: boolean;
  healthContractsData?: HealthContract[];
  haelthContractsLoaded?: boolean;
  selectedHealthContractNumber?: string;
  selectedInsuredPartyIndex?: number;
  selectedReducedPerson?: ReducedPerson;
  selectedTariffName?: string;
  additionalHealthContractDataLoaded?: boolean;
  password: string;
  /** An insured person of the company scheme, not a policy holder. */
  userIsVPE: boolean;
  /** "D" direct, "B" broker, "E" exclusive */
  distributionChannel?: string;
  salesSupportContracts?: UserContractSalesSupport[];
  /** "DD.MM.YYYY"; null while no deletion is pending */
  dateOfAccountDeletion?: string | null;
}
