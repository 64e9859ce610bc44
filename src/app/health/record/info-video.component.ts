/*
 * Shows a headline above a video player and puts a sentence in the player's place once loading has
 * failed. The inputs flow straight into the template, and a failure signal decides which of the
 * two branches is drawn. An effect links the player to the menu state in the store, so that a
 * running film stops when the menu opens.
 */
import { ChangeDetectionStrategy, Component, ElementRef, computed, effect, inject, input, signal, viewChild } from '@angular/core';
import { Store } from '@ngxs/store';
import { SessionState } from '../../core/session-state/session.state';
import { plainText } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';

/** A film, of which nothing but its beginning is loaded before the user plays it. */
@Component({
  selector: 'app-info-video',
  imports: [NewHeadlineComponent],
  template: `
    <app-new-headline [text]="text()" />
    @if (hasFailed()) {
      <p class="globalFontRegular_17">{{ failure }}</p>
    } @else {
      <video
        #film
        controls
        playsinline
        preload="metadata"
        [attr.aria-label]="name()"
        [attr.poster]="posterURL() || null"
        (error)="hasFailed.set(true)"
      >
        @if (videoURL(); as url) {
          <source type="video/mp4" [src]="url" (error)="hasFailed.set(true)" />
        }
      </video>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    video {
      display: block;
      width: 100%;
      aspect-ratio: 16 / 9;
      background: var(--app-surface-info-strong);
    }
    app-new-headline,
    p {
      display: block;
      margin: 0 var(--app-space-16);
    }
    p {
      color: var(--app-text-lighter);
    }
    @media (width >= 768px) {
      :host {
        width: 100%;
        max-width: var(--app-width-component);
        margin-inline: auto;
      }
      app-new-headline,
      p {
        margin-inline: 0;
      }
      video {
        border-radius: var(--app-radius);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoVideoComponent {
  readonly text = input('');
  /** It may come later. */
  readonly videoURL = input('');
  /**
   * An empty value becomes null in the template, which leaves the poster attribute out altogether.
   */
  readonly posterURL = input('');

  protected readonly failure = TEXTS.egaOnboarding.videoNotLoaded;
  protected readonly name = computed(() => plainText(this.text()));
  /**
   * Set by the player and by its source element. Both listeners are needed, because the error
   * event of a source does not bubble up to the video.
   */
  protected readonly hasFailed = signal(false);

  /**
   * Undefined while the failure text stands in place of the player.
   */
  private readonly film = viewChild<ElementRef<HTMLVideoElement>>('film');
  private readonly isMenuOpen = inject(Store).selectSignal(SessionState.isMenuOpen);

  constructor() {
    // Closing the menu runs this again but does not resume the film.
    effect(() => {
      if (this.isMenuOpen()) {
        this.film()?.nativeElement.pause();
      }
    });
  }
}
