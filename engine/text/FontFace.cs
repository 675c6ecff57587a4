/*
 * Values index the four face chains in Font, Normal first.
 */
namespace Ostrel;

public enum FontFace { Normal, Bold, Italic, BoldItalic }
