/*
 * Checks the requests for adding, changing and deleting an employee's skill, and what the form
 * does when somebody else has added the same skill in the meantime. The shared helpers open the
 * dialog, make the entries and compare the request.
 */
import {
  expectEmptyWithoutLists,
  expectOtherCode,
  expectSent,
  march5,
  onceAdded,
} from '../../change-dialog/test-changes';
import { SkillAssignment } from './skill-assignment';
import { SkillForm } from './skill-form';

const firstAid = { employeeSkillCode: 'AID', employeeSkillDescription: 'First Aid' };
/**
 * Its code is missing from the skills offered in the tests, and its level is text, as a reply may
 * hold it.
 */
const retiredSkill = {
  employeeSkillCodeIndex: '3',
  employeeSkillCode: 'OLD',
  employeeSkillComment: '',
  employeeSkillCompetencyLevel: '70',
  employeeSkillDateCertified: '03/05/2024',
  employeeSkillDateRenew: '',
};

// Each date goes out twice, as the picker's own value and as text. An empty one is null in the
// first and empty text in the second. The unfilled comment and level are left out.
it('sends a new skill', () =>
  expectSent({
    dialog: SkillForm,
    inputs: { record: { lines: [], skills: [firstAid], recordChecksum: 'c4' } },
    enters: { code: 'AID', 'certificate.renewal': march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      employeeSkillCodes: [
        {
          skillCodeType: firstAid,
          dateCertifiedPicker: null,
          dateRenewPicker: march5,
          employeeSkillDateCertified: '',
          employeeSkillDateRenew: '03/05/2024',
          employeeSkillCodeIndex: '',
          employeeSkillCode: 'AID',
        },
      ],
    },
  }));

// The edited level goes out as the number 80 in place of the text '70', while untouched fields
// keep their stored form. There is no skillCodeType, because the lookup among the offered skills
// finds nothing for OLD.
it('sends another level of a skill that is no longer offered', () =>
  expectSent({
    dialog: SkillForm,
    inputs: {
      record: { lines: [retiredSkill], skills: [firstAid], recordChecksum: 'c4' },
      opened: retiredSkill,
    },
    enters: { level: 80 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      employeeSkillCodes: [
        {
          ...retiredSkill,
          employeeSkillCompetencyLevel: 80,
          dateCertifiedPicker: march5,
          dateRenewPicker: null,
        },
      ],
    },
  }));

it('sends the deletion of a skill', () =>
  expectSent({
    dialog: SkillAssignment,
    reply: {
      employeeSkillCodesList: [{ employeeSkillCodes: [retiredSkill], recordChecksum: 'c5' }],
      availableSkillCodes: [],
    },
    deletes: true,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c5',
      employeeSkillCodes: [{ employeeSkillCodeIndex: '3' }],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(SkillAssignment));

it('goes on with the line that somebody else has added meanwhile', async () => {
  expect(await onceAdded(SkillForm, { code: 'OLD' }, retiredSkill)).toBe('changes theirs');
});

// SkillForm locks the code by opened() and not by line(), so a line begun as new can still move to
// another code.
it('takes another code for a new line once somebody else has added the same', () =>
  expectOtherCode(SkillForm, { code: 'OLD', level: 5 }, retiredSkill, { code: 'OTHER' }));
