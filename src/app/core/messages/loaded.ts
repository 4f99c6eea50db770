import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  Directive,
  inject,
  input,
  inputBinding,
  TemplateRef,
  ViewContainerRef,
} from '@angular/core';
import type { ReplyMessage } from '../back-office/reply';
import { ReplyBox } from './reply-box';
import { TelvaroLoader } from './telvaro-loader';

/** What `replyTo` gives. */
interface Reply<Data> {
  data: () => Data | undefined;
  message: () => ReplyMessage | undefined;
}

interface Content<Data> {
  $implicit: Data;
}

@Component({
  selector: 'app-loaded',
  imports: [NgTemplateOutlet, ReplyBox, TelvaroLoader],
  template: `
    @if (reply().message(); as message) {
      <app-reply-box [of]="message" />
    }
    @if (reply().data(); as data) {
      <ng-container *ngTemplateOutlet="content(); context: { $implicit: data }" />
    } @else if (!reply().message()) {
      <app-telvaro-loader [isLoading]="true" />
    }
  `,
})
export class LoadedContent {
  readonly reply = input.required<Reply<unknown>>();
  readonly content = input.required<TemplateRef<Content<unknown>>>();
}

/**
 * Shows what was loaded, below the information that came with it: a loader until it is there; when it can't
 * be had, the reason, and "Try again" where that may help. Content that is loaded again stays, with all that
 * was typed into it.
 *
 * ```html
 * <ul *appLoaded="notes; let data">…</ul>
 * ```
 */
@Directive({ selector: '[appLoaded]' })
export class Loaded<Data> {
  readonly reply = input.required<Reply<Data>>({ alias: 'appLoaded' });

  static ngTemplateContextGuard<Data>(_: Loaded<Data>, context: unknown): context is Content<Data> {
    return !!context;
  }

  constructor() {
    const content = inject<TemplateRef<Content<unknown>>>(TemplateRef);
    inject(ViewContainerRef).createComponent(LoadedContent, {
      bindings: [inputBinding('reply', this.reply), inputBinding('content', () => content)],
    });
  }
}
