namespace Ostrel;

/// <summary>A glyph with its pen position: x from the left edge of the text, y up from the baseline of its line.</summary>
internal readonly record struct PlacedGlyph(float X, float Y, ushort Id, ushort Size, byte Face, ushort Part, ushort Line);
