/*
 * Shows picture, name and e-mail address of the person, all derived from store signals, so the
 * header fills in once the data arrive. The name goes through a headline that renders mark-up and
 * is escaped first; the address is interpolated, which Angular already treats as plain text.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../../core/app-state/app.state';
import { escapeMarkup } from '../../../core/texts/markup';
import { UserState } from '../../../core/user-state/user.state';
import { NewHeadlineComponent } from '../../../ui/text-blocks/new-headline.component';

/**
 * File names by the stored sex. Any other value finds nothing here, and the template then leaves
 * the image out.
 */
const PICTURES: Record<string, string> = { W: 'woman', M: 'man' };

/** The head of the side menu: whose menu it is. */
@Component({
  selector: 'app-menu-header',
  imports: [NewHeadlineComponent],
  template: `
    <div class="avatar">
      @if (picture(); as picture) {
        <img [src]="'assets/pictures/people/' + picture + '.svg'" alt="" width="64" height="64" />
      }
    </div>
    <app-new-headline id="sideMenuPageHeaderId" role="heading" aria-level="1" textFormat="username" [spaceBelow]="false" [text]="name()" />
    <span class="globalFontRegular_14">{{ eMail() }}</span>
  `,
  styles: `
    :host {
      display: block;
    }
    .avatar {
      width: 64px;
      height: 64px;
      margin-bottom: 12px;
      overflow: hidden;
      border-radius: 50%;
    }
    span {
      text-decoration: underline;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuHeaderComponent {
  private readonly store = inject(Store);
  private readonly sex = this.store.selectSignal(UserState.sex);
  private readonly nameOfUser = this.store.selectSignal(UserState.nameOfUser);

  protected readonly picture = computed(() => PICTURES[this.sex()]);
  /** The headline shows mark-up; a name is plain text. */
  protected readonly name = computed(() => escapeMarkup(this.nameOfUser() ?? ''));
  protected readonly eMail = this.store.selectSignal(AppState.eMail);
}
