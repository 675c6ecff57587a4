/*
 * Says how reading a quoted string or one of its escapes ended; anything but Success stops the
 * reading.
 */
namespace Ostrel;

public enum StringHelperStatusCode { Success, UnexpectedEoF, UnexpectedNewLine, UnknownEscapedChar, TooShortEscapedChar, TooLongEscapedChar }
