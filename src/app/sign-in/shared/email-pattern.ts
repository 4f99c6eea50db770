/** What counts as an e-mail address wherever a signed-out user types one. */
export const emailPattern = /^\w+(?:[.-]\w+)*@\w+(?:[.-]\w+)*(?:\.\w{2,15})+$/;
