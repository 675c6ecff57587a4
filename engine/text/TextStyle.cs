namespace Ostrel;

/// <summary>How a text is set. <paramref name="Rich"/>: with tags; <paramref name="Wrap"/>: broken at the width asked for.</summary>
public readonly record struct TextStyle(Font Font, int Size, bool Rich = false,
    bool Wrap = false, TextAlign Align = TextAlign.Left, FontFace Face = FontFace.Normal);
