import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, deleteLine, saveLine } from '../records.ts';
import { keepEach, type World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface EventLine {
  eventCode: string;
  eventDescription: string;
  eventEffectiveDate: string;
  eventActionDate: string;
  eventComments: string;
  /** Set for what the system keeps itself. */
  eventCodeSystemType: string;
}

type SentLines = Named & {
  recordChecksum: string | number;
  employeeEvents: [Partial<EventLine> & { eventCodeIndex: string }];
};

/** Everybody was shown around on the first day; most went to a training since. */
export const events = keepEach((world: World, employee: Employee): EventLine[] => {
  const line = {
    eventEffectiveDate: employee.employment.originalHireDate,
    eventActionDate: '',
    eventComments: '',
    eventCodeSystemType: '',
  };
  const dice = world.dice(employee.employeeId, 'events');
  if (dice.chance(0.2)) return [];
  const shownAround = {
    ...line,
    eventCode: 'ORI',
    eventDescription: 'Orientation',
    eventCodeSystemType: 'S',
  };
  const trained = {
    ...line,
    eventCode: 'TRN',
    eventDescription: 'Training',
    eventComments: 'Safety at work',
  };
  return dice.chance(0.7) ? [shownAround, trained] : [shownAround];
});

export const eventOperations: Operations = {
  clientEmployeeEventsAssignment: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const lines = events(call.world, employee);
    return {
      employeeEventsAssignment: lines.length
        ? [
            {
              employeeEvents: lines.map((line, index) => ({
                eventCodeIndex: String(index + 1),
                ...line,
              })),
              recordChecksum: checksum(lines),
            },
          ]
        : [],
      availableCompanyEvents: call.world
        .client(employee.clientId)
        .events.map(({ code, description }) => ({
          eventCode: code,
          eventDescription: description,
        })),
    };
  }),

  clientEmployeeSetEventsAssignment: clientEnvelope<SentLines>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const lines = events(world, employee);
    const [{ eventCodeIndex, eventCode = '', eventEffectiveDate = '', ...sent }] =
      input.employeeEvents;
    if (!eventCode || !eventEffectiveDate)
      throw new Refusal('Please enter the event and its date.');
    refuseOfSystem(lines, eventCodeIndex);
    const line = {
      eventCode,
      eventDescription: describe(world.client(employee.clientId).events, eventCode),
      eventEffectiveDate,
      eventActionDate: sent.eventActionDate ?? '',
      eventComments: sent.eventComments ?? '',
      eventCodeSystemType: '',
    };
    changeEmployee(
      call,
      employee,
      () => saveLine(lines, eventCodeIndex, line, input.recordChecksum),
      { effectiveDate: eventEffectiveDate, kept: { events: lines } },
    );
    return { recordUpdateStatus: ['The event has been saved.'] };
  }),

  clientEmployeeDeleteEventsAssignment: clientEnvelope<SentLines>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const lines = events(world, employee);
    const [{ eventCodeIndex }] = input.employeeEvents;
    refuseOfSystem(lines, eventCodeIndex);
    changeEmployee(call, employee, () => deleteLine(lines, eventCodeIndex, input.recordChecksum), {
      kept: { events: lines },
    });
    return { recordUpdateStatus: ['The event has been deleted.'] };
  }),
};

function refuseOfSystem(lines: EventLine[], eventCodeIndex: string): void {
  if (lines[Number(eventCodeIndex) - 1]?.eventCodeSystemType) {
    throw new Refusal('This event is kept by the system.');
  }
}
