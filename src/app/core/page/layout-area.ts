/** Where on the page a widget stands. */
export enum LayoutArea {
  mainArea,
  leftPanelArea,
}
