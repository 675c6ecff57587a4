using System.Numerics;

namespace Ostrel;

/// <summary>A text set in lines. The same layout draws, measures and answers cursor questions.</summary>
public sealed class TextLayout
{
    private TextLayout() { }

    public Vector2 Size => throw new NotImplementedException();

    /// <summary>Width of the longest part that can't be broken.</summary>
    public float MinWidth => throw new NotImplementedException();

    /// <summary>Width without any break but the text's own.</summary>
    public float MaxWidth => throw new NotImplementedException();

    /// <summary>Kept by text, style and width: ask as often as you like. Width 0 breaks nothing.</summary>
    public static TextLayout Of(string text, in TextStyle style, float width = 0) => throw new NotImplementedException();

    /// <summary>x from the left, y down from the top.</summary>
    public Vector2 Cursor(int index) => throw new NotImplementedException();
    public int IndexAt(Vector2 point) => throw new NotImplementedException();
}
