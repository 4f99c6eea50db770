/**
 * Makes up employees for the sample grids from their index alone, so the same count gives the same
 * people on each call and a longer list starts with the shorter one.
 */
export interface Person {
  id: string;
  name: string;
  department: string;
  status: string;
  lastHire: string;
  payRate: string;
  grossPay: number;
  share: number;
  notes: string;
}

const first = [
  'Amelia',
  'Ben',
  'Carla',
  'Diego',
  'Elena',
  'Farid',
  'Grace',
  'Hugo',
  'Ines',
  'Jonas',
];
const last = ['Arnold', 'Brandt', 'Castillo', 'Doyle', 'Esposito', 'Fischer', 'Gupta', 'Hayes'];
export const departments = ['Warehouse', 'Office', 'Sales', 'Field service'];

export function samplePeople(count: number): Person[] {
  // The factors and remainders mix the values without chance: index 0 is "Arnold, Amelia", index 1
  // "Fischer, Hugo". Eight last and ten first names give 80 pairs, so longer lists repeat names
  // and the id has to tell people apart.
  return Array.from({ length: count }, (_, at) => ({
    id: String(1001 + at),
    name: `${last[(at * 5 + Math.floor(at / 8)) % last.length]}, ${first[(at * 7) % first.length]}`,
    department: departments[(at * 3) % departments.length],
    status: at % 6 === 5 ? 'Terminated' : 'Active',
    lastHire: `${String((at % 12) + 1).padStart(2, '0')}/${String((at % 28) + 1).padStart(2, '0')}/${2012 + (at % 13)}`,
    payRate: (16 + ((at * 37) % 400) / 16).toFixed(4),
    grossPay: 800 + ((at * 7919) % 340000) / 100,
    share: ((at * 13) % 100) / 100,
    notes: at % 9 === 4 ? 'Moved from the night shift; asks for the early truck routes.' : '',
  }));
}
