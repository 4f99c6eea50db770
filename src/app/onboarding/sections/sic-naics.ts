/*
 * Declares a company's two industry codes, which are read and saved as one record.
 */
import { record, text } from './rules';
import { section } from './section';

export const sicNaics = section({
  get: 'gswStep2aNsClImpGetSicNaics',
  set: 'gswStep2aNsClImpUpdSicNaics',
  stored: {
    clientSicNaics: record({ clientNaicsCode: text('naicsCode'), clientSicCode: text('sicCode') }),
  },
});
