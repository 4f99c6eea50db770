/*
 * Shows training offers and opens e-learning, in one of two forms that a flag of the session
 * decides. With the flag set, the card lists no links, has no courses button, and its website
 * button leads to the partner. Without it, the card lists the offers, the courses button opens a
 * dialog with offers and course documents, and the website button leads to our own servlet. The
 * texts come partly from the parent's inputs and partly from the I18 service.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { ClientSite } from '../../core/partners/client-site';
import { PartnerSite } from '../../core/partners/partner-site';
import { PartnerTokenPages } from '../../core/partners/partner-token-pages';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { AllLinks } from '../../core/ui/card/all-links';
import { LinkCard } from '../../core/ui/card/link-card';
import type { ListedLink } from '../../core/ui/card/link-list';
import { Dialog } from '../../core/ui/dialog/dialog';

/**
 * Nothing is put between the setting and the file name, so the setting must bring its own closing
 * slash. 'SeminarCatalog' becomes the setting followed by SeminarCatalog.pdf.
 */
const documentAt = (file: string) => `${settings.trainingDocumentsUrl}${file}.pdf`;

/**
 * Each entry is both the file name without its ending and the key of its title in
 * Training.courses, so a new one needs a document and a text. The dialog lists them in this order.
 * The const assertion keeps the exact names as types for that lookup.
 */
const courseDocuments = [
  'MasterCourseCatalog',
  'ComplianceCourses',
  'ProfessionalFoundationsCourses',
  'ManagementCourses',
  'LeadershipCourses',
  'ProductivityCourses',
  'AssignCourses',
  'CreateGroups',
  'ClientOverview',
  'EmployeesOverview',
  'RunningReports',
] as const;

/** Courses, and the way to e-learning: at the partner whom the company has chosen, or with us. */
@Component({
  selector: 'app-training-card',
  hostDirectives: [Bilingual],
  imports: [LinkCard],
  template: `
    <app-link-card
      [heading]="heading()"
      [text]="text()"
      [links]="isBridgeLMSEnabled ? [] : offers()"
    >
      <ng-container ngProjectAs="[cardButton]">
        @if (!isBridgeLMSEnabled) {
          <button type="button" class="btn btn-outline-primary" (click)="openCourses()">
            {{ coursesText() }}
          </button>
        }
        @if (websiteText(); as text) {
          <button type="button" class="btn btn-outline-primary" (click)="openWebsite()">
            {{ text }}
          </button>
        }
      </ng-container>
    </app-link-card>
  `,
})
export class TrainingCard {
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
  readonly coursesText = input.required<string>();
  /** Of the offers, and of the course documents. */
  readonly headings = input.required<readonly [string, string]>();
  /** Without it, the user doesn't get to e-learning. */
  readonly websiteText = input('');

  private readonly clientSite = inject(ClientSite);
  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);

  /**
   * Read once when the card is created, so a flag that changes later doesn't alter a card already
   * shown. The template and openWebsite both rely on this one value and thus agree.
   */
  protected readonly isBridgeLMSEnabled = !!inject(AuthService).getBridgeLMSSSOFlag();

  /**
   * Computed, so the names follow when the texts of I18 change. The card and the first group of
   * the dialog share this list.
   */
  protected readonly offers = computed((): ListedLink[] => {
    const { txt_webinars, txt_seminars, txt_elearning } = this.i18.comp_hr().Training.offers;
    return [
      { name: txt_webinars, address: settings.webinarScheduleUrl },
      { name: txt_seminars, address: documentAt('SeminarCatalog') },
      { name: txt_elearning, address: '' },
    ];
  });

  protected openWebsite(): void {
    if (this.isBridgeLMSEnabled) this.partnerSite.open(this.partnerTokenPages.find('bridgelms'));
    else this.clientSite.open('com.telvaro.shared.controllers.ELearningServlet');
  }

  /**
   * Reached only without the partner's flag, as the template leaves the button out otherwise.
   * Headings and links are paired by position: the first heading goes to the offers, the second to
   * the documents.
   */
  protected openCourses(): void {
    const [offers, documents] = this.headings();
    const names = this.i18.comp_hr().Training.courses;
    const courses = courseDocuments.map((file) => ({
      name: names[file],
      address: documentAt(file),
    }));
    const groups = [
      { heading: offers, links: this.offers() },
      { heading: documents, links: courses },
    ];
    // The values are read at the click, so an open dialog keeps them even if the card's texts
    // change meanwhile.
    const inputs = { title: this.heading(), text: this.text(), groups };
    this.dialog.open(AllLinks, { size: 'md', inputs });
  }
}
