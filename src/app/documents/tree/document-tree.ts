/*
 * Shows the documents of one store as a tree of nodes and carries out what the user does to them:
 * reordering, adding and editing. Every load passes through the `loads` subject, whose
 * subscription in the constructor fetches the list, fills `nodes` and reports a failure or an
 * empty list. Adding and editing open a dialog and reload after it, while a new order goes through
 * a queue and brings a reload only when it was refused. The loading flag is shared by both paths,
 * as it also switches off moving until the list has arrived.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, of, Subject, switchMap } from 'rxjs';
import { messageOf } from '../../core/back-office/reply';
import { Sending } from '../../core/back-office/sending';
import { Sequences } from '../../core/back-office/sequences';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import {
  defaultText,
  DisplayAlertMessageService,
  type MessageType,
} from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { WebLink } from '../../core/ui/text/web-link';
import { Tree, type TreeNode } from '../../core/ui/tree/tree';
import { isDocument, toNodes, type DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { DocumentUpload } from '../upload/document-upload';
import { DocumentEdit } from './document-edit';

type Node = TreeNode<DocumentTreeRow>;

/** The documents of a store by category, with everything that the user may do to them. */
@Component({
  selector: 'app-document-tree',
  hostDirectives: [Bilingual],
  imports: [GlobalDisplayMessage, Icon, SafeHtml, TelvaroLoader, Tree, WebLink],
  templateUrl: './document-tree.html',
  styleUrl: './document-tree.scss',
})
export class DocumentTree implements OnInit {
  readonly store = input.required<DocumentStore>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly dialog = inject(Dialog);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  private readonly sending = inject(Sending);

  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_doc_forms().documents);
  protected readonly immigrationServicesUrl = settings.immigrationServicesUrl;
  protected readonly nodes = signal<readonly Node[]>([]);
  protected readonly expanded = signal<ReadonlySet<string>>(new Set());
  protected readonly isLoading = signal(true);
  /**
   * Gives the tree a test for each move, or undefined when nothing may be moved, which includes
   * the time of a load, as its reply replaces the nodes. A row passes if it is a document and is
   * dropped on a category. A category without `Cat_AllowDragDrop` accepts it too, since only an
   * explicit false forbids it.
   */
  protected readonly canMove = computed(() =>
    this.store().canReorder && !this.isLoading()
      ? ({ data }: Node, category?: Node) =>
          isDocument(data) && !!category && category.data.Cat_AllowDragDrop !== false
      : undefined,
  );

  /** However a dialog ended: a reply can get lost. */
  private changed(): void {
    this.store().changed();
    this.load();
  }

  private readonly loads = new Subject<void>();
  /**
   * The documents are read from the category when the queued task runs, and category rows among
   * the children are left out. An empty refusal means success. The tree is then left as it stands,
   * and only the store is told.
   */
  private readonly sendOrder = inject(Sequences).queue(async (category: Node, answered) => {
    const documents = (category.children ?? []).map((child) => child.data).filter(isDocument);
    const change = this.store().reorder(category.data, documents);
    // A change that throws becomes a refusal with the default text, so both kinds of failure take
    // the same path below.
    const refusal = await answered(change).catch(() => defaultText);
    if (!refusal) this.store().changed();
    else if (this.destroyRef.destroyed) {
      // The user has left the page by now, so there is no tree to reload, and the refusal is
      // handed over as a late message.
      this.displayAlertMessageService.showLate({ type: 'warning', text: refusal });
    } else {
      // The order on the screen was not accepted, so the list is fetched again to show the one
      // that is stored.
      this.load();
      this.say('warning', refusal);
    }
  });

  constructor() {
    // A newer load makes `switchMap` drop the reply of an older one. The error is caught inside
    // it, because an error that reached the outer stream would end it, and later loads would do
    // nothing. The store is read inside the callback, as a required input has no value yet in the
    // constructor.
    this.loads
      .pipe(
        switchMap(() =>
          this.sending
            .afterChanges(this.store().list())
            .pipe(catchError(() => of({ Forms: [], Error: defaultText }))),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => {
        const message = messageOf(reply);
        this.nodes.set(toNodes(reply.Forms));
        this.isLoading.set(false);
        // A failed request arrives here as an empty list with the default text and gets a message
        // that offers to load again. Other messages are shown as they came, and the note about an
        // empty list appears only when there is no message.
        if (message?.text === defaultText) {
          this.displayAlertMessageService.showFailure(() => this.load());
        } else if (message) this.say(message.type, message.text);
        else if (!this.nodes().length) this.say('info', this.texts().txt_none);
      });
  }

  ngOnInit() {
    window.scrollTo(0, 0);
    this.displayAlertMessageService.resetGlobalMessage();
    this.load();
  }

  protected saveOrder(category?: Node): void {
    this.displayAlertMessageService.resetGlobalMessage();
    if (category) this.sendOrder(category);
  }

  protected async add({ key, data, children = [] }: Node): Promise<void> {
    const { txt_add_doc, txt_sure } = this.texts();
    const { txt_conf } = this.i18.comp_shared_existed();
    // The dialog answers with the text of the button that was pressed, so any answer but the
    // confirming label ends the method before anything is changed.
    const answer = await this.dialog.confirm({
      title: txt_add_doc,
      message: txt_sure,
      buttons: [txt_conf, this.i18.comp_shared().txt_can],
    });
    if (answer !== txt_conf) return;
    this.displayAlertMessageService.resetGlobalMessage();
    // The child rows are collected from the nodes, so the upload dialog gets the category with the
    // children that the tree holds now.
    const fileCategoryData = { ...data, Children: children.map((child) => child.data) };
    const inputs = { store: this.store(), fileCategoryData };
    await this.dialog.open(DocumentUpload, { inputs }).result;
    // The user finds the new one where it was filed.
    this.expanded.update((keys) => new Set([...keys, key]));
    this.changed();
  }

  protected async edit(row: DocumentTreeRow): Promise<void> {
    this.displayAlertMessageService.resetGlobalMessage();
    const inputs = { store: this.store(), row };
    await this.dialog.open(DocumentEdit, { escape: false, inputs }).result;
    this.changed();
  }

  /** For whom a document is published, and who filed it: a line each. */
  protected details(row: DocumentTreeRow): string[] {
    const { txt_start, txt_end, txt_by, txt_on } = this.texts();
    const [start, end, created] = [row.startDate, row.endDate, row.CreatedDate].map((date) =>
      getMMDDYYYY(date),
    );
    // A document published from S to E gives "published start: S | end: E" in the store's and the
    // page's words. One that isn't published leaves two false parts, which are filtered out below,
    // and its empty line goes with them.
    const published = [
      row.publishToEmployee && this.store().texts.published + (start && ` ${txt_start}: ${start}`),
      row.publishToEmployee && end && `${txt_end}: ${end}`,
    ];
    // With a poster the date follows as a part of its own, as in "by: ann | date". Without one the
    // date gets its own label, and if it is missing too, the line is dropped.
    const posted = row.PostedBy
      ? [`${txt_by}: ${row.PostedBy}`, created]
      : [created && `${txt_on}: ${created}`];
    return [published, posted].map((parts) => parts.filter(Boolean).join(' | ')).filter(Boolean);
  }

  /** What the page says stays: it may be about a change whose dialog was left. */
  private load(): void {
    this.isLoading.set(true);
    this.loads.next();
  }

  private say(type: MessageType, text: string): void {
    this.displayAlertMessageService.setGlobalMessage(true, type, text);
  }
}
