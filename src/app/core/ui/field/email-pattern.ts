/** What employees may have on record, such as kevin.o'brien@example.com or ann+pay@example.com. */
export const storedEmailPattern = /^[^<>@\s]+@[^<>@\s]+(\.[^<>@\s]+)+$/;

/** An e-mail address that a mail reaches: with a domain that ends in a dot and a few letters. */
export const emailPattern = /^\w+(?:[.-]\w+)*@\w+(?:[.-]\w+)*(?:\.\w{2,15})+$/;
