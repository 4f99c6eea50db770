/*
 * Sets the wording of a TrainingCard for this page; it has no state or logic, and leaves all
 * behaviour to that card.
 */
import { Component } from '@angular/core';
import { TrainingCard } from '../training/training-card';

@Component({
  selector: 'app-hr-e-learning',
  imports: [TrainingCard],
  template: `
    <app-training-card
      heading="Training"
      text="Keep your employees up-to-date with the latest eLearning tools, training guides and webinars."
      coursesText="DETAILS"
      websiteText="WEBSITE"
      [headings]="['FEATURES', 'ADDITIONAL INFO']"
    />
  `,
})
export class ELearning {}
