import { Injectable, inject } from '@angular/core';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';

/** Each hint is given once during a visit, however often the timeline is built anew. */
@Injectable({ providedIn: 'root' })
export class ToldHintsService {
  private readonly dataOwner = inject(DataOwnerService);
  private visit = this.dataOwner.startVisit();
  private readonly told = new Set<string>();

  /** True for the first one who asks. */
  mayTell(id: string): boolean {
    if (!this.visit.isCurrent()) {
      this.visit = this.dataOwner.startVisit();
      this.told.clear();
    }
    return !this.told.has(id) && !!this.told.add(id);
  }
}
