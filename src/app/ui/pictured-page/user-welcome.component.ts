import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TenantPictureComponent } from '../picture/tenant-picture.component';

/** Greets the user on a photograph. The three texts are joined as they are, so a blank between them is part of one. */
@Component({
  selector: 'app-user-welcome',
  imports: [TenantPictureComponent],
  template: `
    @if (showIcon()) {
      <app-tenant-picture path="brand/app-icon-round" />
    }
    @if (title()) {
      <h1 class="globalFontRegular_26" [innerHTML]="preTitle() + title() + postTitle()"></h1>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 20px 16px 24px;
    }
    app-tenant-picture {
      width: 64px;
      height: 64px;
      margin: 0 auto 16px;
      border: 2px solid var(--app-photo-text);
      border-radius: 50%;
      box-shadow: var(--app-shadow-floating);
    }
    h1 {
      margin: 0;
      padding-inline: 16px; /* 32 px from the edge */
      color: var(--app-photo-text);
      text-align: center;
      text-wrap: balance;
      overflow-wrap: anywhere;
    }
  `,
  host: { '[attr.title]': 'null' }, // else the browser shows it beside the mouse
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserWelcomeComponent {
  readonly preTitle = input('');
  readonly title = input<string | undefined>('');
  readonly postTitle = input('');
  readonly showIcon = input(true, { transform: booleanAttribute });
}
