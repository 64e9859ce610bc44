/*
 * Shows the title of a submission and below it the person and the insurance, each on its own line.
 * Empty inputs leave out their part, and an info text adds a button that presents it as a toast.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ToasterService } from '../../core/messages/toaster.service';
import { escapeMarkup } from '../../core/texts/markup';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';

/** The head of a submission: what the page is for, whose documents these are, and for which contract. */
@Component({
  selector: 'app-submission-info',
  imports: [NewPagetitleComponent, NewSubtitleComponent],
  template: `
    @if (title()) {
      <app-new-pagetitle indented [text]="title()" [hasInfo]="!!infoText()" (onInfoClicked)="showInfo()" />
    }
    @if (subtitle()) {
      <app-new-subtitle indented [centered]="false" [spaceBelow]="false" [text]="subtitle()" />
    }
  `,
  host: { '[attr.title]': 'null' }, // no hint beside the pointer
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionInfoComponent {
  static readonly COMPONENT_NAME = 'SubmissionInfoComponent';

  private readonly toaster = inject(ToasterService);

  /**
   * An empty title also removes the info button, which is part of the heading.
   */
  readonly title = input('');
  readonly infoTitle = input('');
  readonly infoText = input('');
  readonly person = input('');
  readonly insurance = input('');

  /**
   * Each part is escaped before joining; afterwards the break itself would be escaped too. Empty
   * parts go first, so that no break stands alone, and with both empty the result is an empty
   * string, which hides the subtitle.
   */
  protected readonly subtitle = computed(() => [this.person(), this.insurance()].filter(Boolean).map(escapeMarkup).join('<br>'));

  /**
   * Accepting the toast needs no further step, hence the empty callback.
   */
  protected showInfo(): void {
    this.toaster.presentToastWithAcceptButton(this.infoTitle(), this.infoText(), SubmissionInfoComponent.COMPONENT_NAME, () => {});
  }
}
