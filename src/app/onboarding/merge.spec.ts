import { merge } from './merge';
import { benefits } from './sections/benefits';
import { businessStructure } from './sections/business-structure';
import { clientDetails } from './sections/client-details';
import { worksiteLocations } from './sections/worksite-locations';

const lists = {
  worksites: { list: worksiteLocations.addresses, columns: ['wslCode', 'wslCity', 'wslZipCode'] },
  accounts: {
    list: businessStructure.achInfo,
    columns: ['achAccountNumber', 'achRoutingNumber', 'achBankName'],
  },
  jobs: {
    list: businessStructure.jobTitles,
    columns: ['jcState', 'jcWcCode', 'jcCode', 'jcTitle'],
  },
  deductions: {
    list: benefits.scheduledDeductionForm,
    columns: [
      'employeeName',
      'benefitPlanName',
      'socialSecurity',
      'deductionAmount',
      'deductionPeriod',
    ],
  },
};

/** What was read, what it became here and at the other device, what is made of both, and what is told. */
it.each<[string, keyof typeof lists, string[], string[], string[], string[], object[]?]>([
  ['one is added at each', 'worksites', ['A'], ['A', 'C'], ['A', 'B'], ['A', 'C', 'B']],
  ['one is removed here, and one added there', 'worksites', ['A'], [], ['A', 'B'], ['B']],
  [
    'one is removed there, and another changed',
    'worksites',
    ['A', 'B'],
    ['A', 'B Yuma'],
    ['B'],
    ['B Yuma'],
  ],
  ['the same is added at both', 'worksites', [], ['A Yuma'], ['A Yuma'], ['A Yuma']],
  ['nothing is changed here', 'worksites', ['A'], ['A'], ['B'], ['B']],
  [
    'one is corrected there, and completed here',
    'accounts',
    ['45 111', '44 122'],
    ['45 111', '44 122 Saguaro'],
    ['44 133', '45 111'],
    ['45 111', '44 133 Saguaro'],
  ],
  [
    'one is corrected at both',
    'accounts',
    ['44 122 Saguaro'],
    ['44 144 Saguaro'],
    ['44 133 Sonora'],
    ['44 144 Sonora'],
    [{ name: '44', stored: { achRoutingNumber: '133' } }],
  ],
  [
    'an address is changed at both',
    'worksites',
    ['A Yuma 85364'],
    ['A Tempe 85364'],
    ['A Yuma 85365'],
    ['A Tempe 85364'],
    [{ name: 'A', stored: { wslCity: 'Yuma', wslZipCode: '85365' } }],
  ],
  [
    'one is removed there, and changed here',
    'worksites',
    ['A', 'B'],
    ['A Yuma', 'B'],
    ['B'],
    ['A Yuma', 'B'],
    [{ name: 'A' }],
  ],
  [
    'one is changed there, and removed here',
    'worksites',
    ['A', 'B'],
    ['B'],
    ['A Yuma', 'B'],
    ['B'],
    [{ name: 'A', stored: { wslCity: 'Yuma' } }],
  ],
  [
    'one is completed at both',
    'jobs',
    ['AZ 9052', 'AZ 9058'],
    ['AZ 9052 COOK Cook', 'AZ 9058'],
    ['AZ 9052 COOK', 'AZ 9058 HOST Host'],
    ['AZ 9052 COOK Cook', 'AZ 9058 HOST Host'],
  ],
  [
    'one is completed at both, each otherwise',
    'jobs',
    ['AZ 9052'],
    ['AZ 9052 COOK'],
    ['AZ 9052 CHEF Chef'],
    ['AZ 9052 COOK Chef'],
    [{ name: 'AZ CHEF', stored: { jcCode: 'CHEF' } }],
  ],
  [
    'one of two people of one name is removed here, and the other changed there',
    'deductions',
    ['Kim MED 1 10', 'Kim MED 2 20'],
    ['Kim MED 2 20'],
    ['Kim MED 1 10', 'Kim MED 2 25'],
    ['Kim MED 2 25'],
  ],
  [
    'two people of one name are added',
    'deductions',
    [],
    ['Kim MED 1 10'],
    ['Kim MED 2 20'],
    ['Kim MED 1 10', 'Kim MED 2 20'],
  ],
  [
    'a number is corrected here, and its amount there',
    'deductions',
    ['Kim MED 1 10'],
    ['Kim MED 3 10'],
    ['Kim MED 1 15'],
    ['Kim MED 3 15'],
  ],
  [
    'one without a description is changed at both',
    'deductions',
    ['Lee  2 20', 'Kim  1 10'],
    ['Kim  1 15'],
    ['Lee  2 20', 'Kim  1 30'],
    ['Kim  1 15'],
    [{ name: 'Kim', stored: { deductionAmount: '30' } }],
  ],
  [
    'one of two without a description is changed here, and the other there',
    'deductions',
    ['Kim  1 10', 'Kim  1 20'],
    ['Kim  1 15', 'Kim  1 20'],
    ['Kim  1 10', 'Kim  1 25'],
    ['Kim  1 15', 'Kim  1 25'],
  ],
  [
    'a name is corrected here, and an amount there',
    'deductions',
    ['Kim MED 1 10', 'Lee MED 2 10'],
    ['Kym MED 1 10', 'Lee MED 2 10'],
    ['Lee MED 2 10', 'Kim MED 1 15'],
    ['Kym MED 1 15', 'Lee MED 2 10'],
  ],
  [
    'a number of an account is corrected here, and its bank there',
    'accounts',
    ['44 122 Saguaro'],
    ['45 122 Saguaro'],
    ['44 122 Sonora'],
    ['45 122 Sonora'],
  ],
  [
    'one is replaced by another here, and changed there',
    'deductions',
    ['Kim MED 1 10'],
    ['Lee MED 2 10'],
    ['Kim MED 1 15'],
    ['Lee MED 2 10'],
    [{ name: 'Kim MED', stored: { deductionAmount: '15' } }],
  ],
  [
    'one without a number is replaced by another here, and changed there',
    'deductions',
    ['Kim MED  10 1'],
    ['Lee MED  10 1'],
    ['Kim MED 1 15 1'],
    ['Lee MED  10 1'],
    [
      {
        name: 'Kim MED',
        stored: { employeeName: 'Kim', socialSecurity: '1', deductionAmount: '15' },
      },
    ],
  ],
  [
    'a description is added here, and an amount changed there',
    'deductions',
    ['Kim   10 1'],
    ['Kim MED  10 1'],
    ['Kim   15 1'],
    ['Kim MED  15 1'],
  ],
  [
    'a number is added here, and an amount changed there',
    'deductions',
    ['Kim MED  10 1'],
    ['Kim MED 1 10 1'],
    ['Kim MED  15 1'],
    ['Kim MED 1 15 1'],
  ],
])(
  'when of the rows %s, %s keep both changes',
  (_, of, read, entered, stored, merged, told = []) => {
    const { list, columns } = lists[of];
    const values = (rows: string[]) => ({
      [list.name]: rows.map((row) => {
        const cells = row.split(' ');
        return Object.fromEntries(columns.map((column, at) => [column, cells[at] ?? '']));
      }),
    });
    const versions = { read: values(read), entered: values(entered), stored: values(stored) };
    const { merged: all, clashes } = merge(versions, list.section);
    expect(all).toEqual(values(merged));
    expect(clashes).toEqual(told.length ? { [list.name]: told } : {});
  },
);

it('mixes no address, but fields that have nothing to do with each other', () => {
  const read = { address1: '1 Elm St', city: 'Yuma', clientDbaName: 'Fern', clientFein: '86' };
  const entered = { ...read, address1: '2 Oak St', clientDbaName: 'Fernhill' };
  const stored = { ...read, city: 'Tempe', clientFein: '87' };
  expect(merge({ read, entered, stored }, clientDetails.city.section)).toEqual({
    merged: { ...entered, clientFein: '87' },
    clashes: { address1: '1 Elm St', city: 'Tempe' },
  });
});
