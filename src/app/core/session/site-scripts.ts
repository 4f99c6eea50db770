/*
 * Adds the scripts for usage analytics, feedback and page views to the page's head, each only if
 * its settings are filled. Nothing remembers what was inserted, so a second `load` would add them
 * again.
 */
import { DOCUMENT, inject, Service } from '@angular/core';
import { settings } from '../settings';
import { VisitorAnalytics } from './visitor-analytics';

/** Outside scripts that watch how the portal is used; a deployment has those that it has set. */
@Service()
export class SiteScripts {
  private readonly document = inject(DOCUMENT);
  private readonly analytics = inject(VisitorAnalytics);

  load(): void {
    // The address of this page holds a session's token.
    if (this.document.location.pathname.startsWith('/otasso')) return;
    const { analyticsScript, analyticsKey, feedbackScript, feedbackZone, webTrackerHost } =
      settings;
    if (analyticsScript && analyticsKey) {
      const script = this.insert(analyticsScript, { key: analyticsKey });
      // The script arrives asynchronously, so a listener added after the insertion still hears it.
      // A user may have signed in meanwhile, whose record is waiting for the agent.
      script.addEventListener('load', () => this.analytics.agentLoaded());
    }
    if (feedbackScript && feedbackZone) this.insert(feedbackScript, { zone: feedbackZone });
    if (webTrackerHost) {
      const isProduction = this.document.location.href.includes('portal');
      this.insert(`https://${webTrackerHost}/tracker.js`, {
        site: isProduction ? '4' : '5',
        track: 'page links',
      });
    }
  }

  private insert(src: string, data: Record<string, string>): HTMLScriptElement {
    const script = this.document.createElement('script');
    // Each entry becomes a `data-` attribute, `key` for instance `data-key`. They are set before
    // the element is appended, so the script finds them when it runs.
    Object.assign(script.dataset, data);
    script.async = true;
    script.src = src;
    this.document.head.append(script);
    return script;
  }
}
