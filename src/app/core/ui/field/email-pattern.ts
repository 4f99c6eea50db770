/** An e-mail address that a mail reaches: with a domain that ends in a dot and a few letters. */
export const emailPattern = /^\w+(?:[.-]\w+)*@\w+(?:[.-]\w+)*(?:\.\w{2,15})+$/;
