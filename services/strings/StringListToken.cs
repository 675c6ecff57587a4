/*
 * Names what ReadNextToken found; of strings and comments only the opening has been read by then.
 */
namespace Ostrel;

public enum StringListToken { Invalid, Eof, String, Semicolon, Identity, CommentLine, CommentMultiline }
