import { randomUUID } from 'node:crypto';
import { ownerOf } from '../client-users.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { benefitsOf } from '../employees/benefits.ts';
import type { Client, Employee } from '../model.ts';
import { pdf } from '../pdf.ts';
import type { World } from '../world.ts';
import { Shelf, type Category, type StoredDocument } from './shelf.ts';

export function newDocument(values: Partial<StoredDocument>): StoredDocument {
  return {
    id: randomUUID(),
    name: '',
    postedBy: '',
    createdDate: '',
    isPublished: false,
    startDate: '',
    endDate: '',
    notifiedDate: '',
    ...values,
  };
}

export async function pdfFile(name: string): Promise<File> {
  const bytes = Buffer.from(await pdf([name]), 'base64');
  return new File([bytes], `${name}.pdf`, { type: 'application/pdf' });
}

/** Files as the company's owner did, some days before the given one; what is published is so at once. */
function filedBy(postedBy: string) {
  return async (date: Date, name: string, daysBefore = 0, isPublished = false) => {
    const day = dayText(addDays(date, -daysBefore));
    return newDocument({
      name,
      file: await pdfFile(name),
      postedBy,
      createdDate: day,
      isPublished,
      startDate: isPublished ? day : '',
    });
  };
}

function category(
  id: number,
  name: string,
  documents: StoredDocument[] = [],
  categories: Category[] = [],
): Category {
  return { id: String(id), name, documents, categories };
}

export async function companyShelf(world: World, client: Client): Promise<Shelf> {
  const { today } = world;
  const postedBy = ownerName(world, client);
  const filed = filedBy(postedBy);
  return new Shelf([
    category(
      100,
      'POLICIES',
      [
        await filed(today, 'Employee Handbook', 40, true),
        await filed(today, 'Travel Policy', 25, true),
        newDocument({
          name: 'Workplace Safety Guide',
          linkUrl: 'https://www.osha.gov/workers',
          postedBy,
          createdDate: dayText(addDays(today, -12)),
          isPublished: true,
          startDate: dayText(addDays(today, -12)),
        }),
      ],
      [category(101, 'STATE SUPPLEMENTS', [await filed(today, 'Arizona Supplement', 30)])],
    ),
    category(110, 'FORMS', [
      await filed(today, 'Expense Report', 18, true),
      await filed(today, 'Vacation Request', 18, true),
    ]),
    {
      ...category(120, 'SERVICE AGREEMENT', [await filed(today, 'Agreement', 400)]),
      takes: 'nothing',
    },
  ]);
}

/** What has been filed since the employee was hired. */
export async function employeeShelf(world: World, employee: Employee): Promise<Shelf> {
  const filed = filedBy(ownerName(world, world.client(employee.clientId)));
  const hired = readDay(employee.employment.originalHireDate);
  const reviewed = readDay(employee.compensation.lastReviewDate);
  return new Shelf([
    category(
      200,
      'NEW HIRE',
      [await filed(hired, 'Offer Letter', 7, true)],
      [category(201, 'OTHER', [await filed(hired, 'Equipment Receipt')])],
    ),
    category(
      210,
      'BENEFITS',
      benefitsOf(world, employee).length
        ? [await filed(hired, 'Enrollment Summary', -60, true)]
        : [],
    ),
    category(220, 'PERFORMANCE', reviewed > hired ? [await filed(reviewed, 'Annual Review')] : []),
    { ...category(230, 'CERTIFICATES'), takes: 'all' },
  ]);
}

function ownerName(world: World, client: Client): string {
  const { firstName, lastName } = ownerOf(world, client);
  return `${lastName}, ${firstName}`;
}
