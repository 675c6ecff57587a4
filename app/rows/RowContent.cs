namespace Ostrel.NoctovaPro;

/// <summary>All that a row shows: its picture, its texts, the marks of what it takes to see it, and the button that leads into the sky.</summary>
/// <remarks>In a narrow row the marks stand above the button, and their room goes to the texts.</remarks>
internal sealed class RowContent : Control
{
    /// <summary>Points from the edge, as all that follows.</summary>
    public const float TextLeft = 92;

    private const float NarrowWidth = 480, EdgeGap = 12, TextGap = 4;
    private const float MarkSize = 18, MarkGap = 4, AllMarks = (3 * MarkSize) + (2 * MarkGap), TargetSize = 40, TargetGap = 16;

    // In a narrow row, from its middle.
    private const float MarksAbove = 19, TargetBelow = 12;

    private bool? _isNarrow;

    // From the template.
    public Sprite Eye { get; set; } = null!;
    public Sprite Binoculars { get; set; } = null!;
    public Sprite Telescope { get; set; } = null!;
    public Button Target { get; set; } = null!;
    public Control Texts { get; set; } = null!;

    public override void OnLayout()
    {
        var isNarrow = PixelSize.X / PixelScale < NarrowWidth;
        if (_isNarrow == isNarrow)
            return;
        _isNarrow = isNarrow;
        var marksRight = MarksRight(isNarrow);
        PutAt(Telescope, MarkSize, marksRight, isNarrow ? MarksAbove : 0);
        PutAt(Binoculars, MarkSize, marksRight + MarkSize + MarkGap, isNarrow ? MarksAbove : 0);
        PutAt(Eye, MarkSize, marksRight + (2 * (MarkSize + MarkGap)), isNarrow ? MarksAbove : 0);
        PutAt(Target, TargetSize, isNarrow ? EdgeGap + ((AllMarks - TargetSize) / 2) : EdgeGap, isNarrow ? -TargetBelow : 0);
        (Texts.BorderMin, Texts.BorderMax) = (new(TextLeft, 0), new(TextRight(isNarrow), 0));
    }

    /// <summary>What a row of so many points leaves to its texts.</summary>
    public static float TextWidth(float rowWidth) => rowWidth - TextLeft - TextRight(rowWidth < NarrowWidth);

    private static float MarksRight(bool isNarrow) => isNarrow ? EdgeGap : EdgeGap + TargetSize + TargetGap;
    private static float TextRight(bool isNarrow) => MarksRight(isNarrow) + AllMarks + TextGap;

    /// <param name="right">From the right edge of the row.</param>
    /// <param name="up">From its middle.</param>
    private static void PutAt(Control one, float side, float right, float up) =>
        (one.Anchor, one.DesignSize, one.BorderMin, one.BorderMax) = ([AnchorRule.MAX_SIDE, AnchorRule.CENTER], new(side), new(0, 2 * up), new(right, 0));
}
