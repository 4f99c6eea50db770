/*
 * Prepares the company's products by category, along with three fixed entries for discounts. One
 * access code decides whether products are asked for, another is kept for the template. The rows
 * of the reply are filled up with defaults and grouped, and the name of the first group preselects
 * a tab. These steps are signals derived from each other, so a new reply passes through them
 * without further calls.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { Card } from '../../core/ui/card/card';
import { WebLink } from '../../core/ui/text/web-link';
import { HrResourcesService, noProduct } from '../hr-resources-service';
import { byCategory, descriptionParts } from './product';

/** What we offer to the company, and the way to its discounts. */
@Component({
  selector: 'app-hollark',
  imports: [Card, Loaded, NgbNavModule, PageHeading, RouterLink, WebLink],
  templateUrl: './hollark.html',
  styleUrl: './hollark.scss',
})
export class Hollark {
  private readonly clientId = inject(AuthService).getClientID();
  private readonly hrResourcesService = inject(HrResourcesService);
  /**
   * Has to stand above productCards and clientDiscounts: initializers run from top to bottom, and
   * isGranted reads this field.
   */
  private readonly menuAccess = inject(MenuAccess);

  protected readonly productCards = this.isGranted('DOTNETGETPRODUCTS');
  protected readonly clientDiscounts = this.isGranted('DOTNETGETDISCOUNTS');

  /**
   * A missing right is turned from false into undefined, the value for which an Angular resource
   * stays idle.
   */
  protected readonly reply = replyTo(
    () => this.productCards || undefined,
    () => this.hrResourcesService.getProductsList(this.clientId),
  );
  /**
   * Products of Payroll, HR and Payroll, in this order, give two categories: HR with one product,
   * then Payroll with two.
   */
  protected readonly categories = computed(() =>
    byCategory(allFilled(this.reply.data()?.Table, noProduct)),
  );
  /**
   * A computed of its own, so that a new reply with the same first category counts as no change
   * and leaves the selected tab alone.
   */
  private readonly firstCategory = computed(() => this.categories()[0]?.name);
  /**
   * Can be written when the user picks a tab, and falls back to the first category when that one's
   * name changes. It is undefined as long as there are no categories.
   */
  protected readonly selectedTabName = linkedSignal(() => this.firstCategory());
  protected readonly descriptionParts = descriptionParts;

  protected readonly discounts = [
    {
      type: 'partnered-products',
      title: 'Vendor Products',
      text: 'In addition to our integrated product suite, Mirandel offers a growing number of products from vendor relationships. Through these vendor relationships, Mirandel can add additional value as well as provide customized solutions for you and your employees.',
    },
    {
      type: 'client',
      title: 'Client Discounts',
      text: 'Browse business discounts that can save your company money!',
    },
    {
      type: 'employee',
      title: 'Employee Discounts',
      text: 'View consumer discounts on a variety of items!',
    },
  ];

  private isGranted(code: string): boolean {
    return this.menuAccess.isAllowAccessSecondary('HOLLARKHDR', code);
  }
}
