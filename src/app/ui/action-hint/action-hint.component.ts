import { ChangeDetectionStrategy, Component, OnInit, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AddHiddenHint } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { AddClosedHint } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { NoLineLinkButtonComponent } from '../buttons/no-line-link-button.component';
import { IconComponent } from '../icon/icon.component';
import { BackgroundLinkButtonComponent } from './background-link-button.component';

/**
 * A coloured card that tells of something to do. The user can do it, hide the hint for good, or close it until the
 * contracts are loaded again. What the action does is the page's business.
 */
@Component({
  selector: 'app-action-hint',
  imports: [BackgroundLinkButtonComponent, IconComponent, NoLineLinkButtonComponent],
  templateUrl: './action-hint.component.html',
  styleUrl: './action-hint.component.css',
  host: {
    '[attr.id]': 'null', // a name to remember the hint by, which several pages may share
    '[class.info]': "style() === 'info'",
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActionHintComponent implements OnInit {
  static readonly COMPONENT_NAME = 'ActionHintComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);

  readonly id = input.required<string>();
  readonly message = input('');
  readonly actionButtonText = input('');
  readonly hideButtonText = input('');
  readonly showHideButton = input(true, { transform: booleanAttribute });
  readonly showHideButtonTop = input(false, { transform: booleanAttribute });
  readonly showCloseButton = input(true, { transform: booleanAttribute });
  readonly showActionButton = input(true, { transform: booleanAttribute });
  /** "closeToButton" leaves the action button standing; "dontRememberCloseOrHide" only reports and stays. */
  readonly type = input<'normal' | 'closeToButton' | 'dontRememberCloseOrHide'>('normal');
  /** To be bound, as in `[style]="'info'"`: a plain attribute of this name is taken for CSS and never arrives. */
  readonly style = input<'normal' | 'info'>('normal');
  /** The page, for the names under which the use of the hint is counted */
  readonly webtrekkCaller = input('');
  readonly actionButtonCallbackEvent = output<void>();
  readonly hideButtonCallbackEvent = output<void>();
  readonly closeButtonCallbackEvent = output<void>();

  protected readonly showHint = signal(true);
  protected readonly buttonType = computed(() => (this.style() === 'info' ? 'AlertInfo' : 'Alert'));

  ngOnInit(): void {
    this.recall();
  }

  protected act(): void {
    this.track('Open');
    this.actionButtonCallbackEvent.emit();
  }

  protected hide(): void {
    this.track('Hide');
    this.remember(new AddHiddenHint(this.id()));
    this.hideButtonCallbackEvent.emit();
  }

  protected close(): void {
    this.track('Close');
    this.remember(new AddClosedHint(this.id()));
    this.closeButtonCallbackEvent.emit();
  }

  private remember(action: AddHiddenHint | AddClosedHint): void {
    if (this.type() !== 'dontRememberCloseOrHide') {
      this.store.dispatch(action);
      this.recall();
    }
  }

  /** Not followed all the time: a hint that was closed on another page does not vanish here before the eyes of the user. */
  private recall(): void {
    const gone = [AppState.hiddenHints, SessionState.closedHints].some(hints => this.store.selectSnapshot(hints)?.includes(this.id()));
    this.showHint.set(!gone);
  }

  private track(action: string): void {
    this.webtrekk.trackAction(`${this.webtrekkCaller()}.${ActionHintComponent.COMPONENT_NAME}.${action}`);
  }
}
