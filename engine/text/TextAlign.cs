/*
 * Says how lines sit within a layout's width; the default value is Left.
 */
namespace Ostrel;

public enum TextAlign { Left, Center, Right }
