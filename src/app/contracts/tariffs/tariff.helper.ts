/*
 * Answers questions about an insured person's tariffs and creates the supplement for invoices of a
 * journey. The tariff checks work on what the caller passes in, and treat a missing party or list
 * as having no tariffs. The travel data comes from the receipt form in the store, read anew at
 * each call. For the supplement that data goes to a writer loaded on demand, and the finished
 * document becomes Base64 content with a file name and a page count.
 */
import { Injectable, inject } from '@angular/core';
import type { PDFDocument } from '@cantoo/pdf-lib';
import { Store } from '@ngxs/store';
import { InsuredParty, Tariff, TariffType } from '../../backend/contracts/contracts.model';
import { Logger } from '../../core/logging/logger';
import { TEXTS } from '../../core/texts/text-table';
import { FactsOfTariffs } from '../../recording/contract-choice/select-contract-number.model';
import { INVOICE_TYPE_TRAVEL, TravelReceiptData } from '../../recording/travel/travel-receipt.model';
import { TravelReceiptState } from '../../recording/travel/travel-receipt.state';
import { PdfFile } from '../../submission/unsent/unsent-submission.model';
import { isFullCoverage } from './full-coverage';

/** A tariff may come without a type. */
type TariffTypes = readonly (TariffType | undefined)[];

const isTravelTariff = (type: TariffType | undefined) => type === 'RS' || type === 'RKV';

/** What the tariffs of an insured person mean for a submission, and the sheet that goes along with invoices of a journey. */
@Injectable({ providedIn: 'root' })
export class TariffHelper {
  static readonly COMPONENT_NAME = 'TariffHelper';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);

  /**
   * The length is tested because every also holds for an empty list. So ['RS'] gives true, while
   * ['RS', 'VV'], an empty list and undefined give false.
   */
  isSelectedContractTravelOnly(tariffTypes: TariffTypes | undefined): boolean {
    return tariffTypes?.length === 1 && tariffTypes.every(isTravelTariff);
  }

  /**
   * Either source is enough: a travel type in the list, or a tariff of another type that is marked
   * as covering journeys.
   */
  isTravelIncludedInSelectedContract(tariffTypes: TariffTypes | undefined, party: InsuredParty | undefined): boolean {
    return !!tariffTypes?.some(isTravelTariff) || hasTariff(party, ({ hasTravelCoverage }) => hasTravelCoverage === true);
  }

  isFlatrateBenefitIncludedInSelectedContract(party: InsuredParty | undefined): boolean {
    return this.getTariffWithFlatrateBenefit(party) !== undefined;
  }

  /**
   * With several matches the first in the list's order wins.
   */
  getTariffWithFlatrateBenefit(party: InsuredParty | undefined): Tariff | undefined {
    return party?.tariffList?.find(({ hasFlatrateBenefit }) => hasFlatrateBenefit === true);
  }

  /** What the tariffs of an insured person decide about the questions before a submission. */
  getFactsForSubmission(party: InsuredParty | undefined): FactsOfTariffs {
    // Keeps order, duplicates and undefined types, so the number of entries equals the number of
    // tariffs, on which isSelectedContractTravelOnly depends.
    const tariffTypes = party?.tariffList?.map(({ type }) => type) ?? [];
    return {
      tariffTypes,
      submissionHasTariffWithTravel: this.isTravelIncludedInSelectedContract(tariffTypes, party),
      submissionHasTariffWithFlatrateBenefit: this.isFlatrateBenefitIncludedInSelectedContract(party),
      tariffWithFlatrateBenefit: this.getTariffWithFlatrateBenefit(party),
    };
  }

  /** Full coverage together with a daily sickness allowance. */
  hasFullInsuranceTariffAndKT(party: InsuredParty | undefined): boolean {
    // Two separate searches, so one tariff may meet both conditions: type "VV" with hasIncapacity
    // set is enough by itself.
    return hasTariff(party, isFullCoverage) && hasTariff(party, ({ type, hasIncapacity }) => type === 'KT' || hasIncapacity === true);
  }

  isInvoiceInformationNecessary(tariffTypes: TariffTypes | undefined): boolean {
    return this.getTravel().kindOfReceipt === INVOICE_TYPE_TRAVEL || this.isSelectedContractTravelOnly(tariffTypes);
  }

  async createTravelSupplement(): Promise<PdfFile> {
    // One reading serves both the sheet and the file name, so they agree even if the form changes
    // while the writer is loading.
    const travel = this.getTravel();
    // Imported here so that this class does not load the PDF library at startup; the import of
    // PDFDocument above is a type and leaves no code.
    const { writeTravelSupplement } = await import('./travel-supplement');
    const document = await writeTravelSupplement(travel);
    const numberOfPages = document.getPageCount();
    // Logs the page count and none of the travel data, which includes a name and a diagnosis.
    this.logger.log(TariffHelper.COMPONENT_NAME, 'createTravelSupplement', numberOfPages);
    return { ...(await this.createFile(document, travel)), numberOfPages };
  }

  /** The name is shown and sent as it is; whoever writes the file to a disk makes it safe. */
  async createFile(document: PDFDocument, { treatedPerson, travelStart, travelEnd }: TravelReceiptData) {
    // "Anna Maria Berg" becomes "AnnaMariaBerg". Other white space, such as a tab, stays.
    const person = treatedPerson.replaceAll(' ', '');
    return {
      content: await document.saveAsBase64(),
      fileName: `${TEXTS.recordSubmission.travelInformation.travelDocumentFilename}${person}-${travelStart}-${travelEnd}.pdf`,
    };
  }

  private getTravel(): TravelReceiptData {
    return this.store.selectSnapshot(TravelReceiptState.travelReceiptDataFormModel);
  }
}

/**
 * A missing party or list yields undefined, which the double negation turns into false.
 */
function hasTariff(party: InsuredParty | undefined, isMeant: (tariff: Tariff) => boolean): boolean {
  return !!party?.tariffList?.some(isMeant);
}
