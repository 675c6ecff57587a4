namespace Ostrel.NoctovaPro;

/// <summary>From one time to another, in one line or in two. It is as wide as it needs to be.</summary>
public sealed class PeriodControl : Control
{
    /// <summary>From one line to the next where there are two, in points.</summary>
    public const float LineStep = 24;

    private const float Space = 4, Line = 20;

    public CalendarTimeControl StartTime { get; set; } = null!;
    public CalendarTimeControl EndTime { get; set; } = null!;
    public SpriteText Dash { get; set; } = null!;

    /// <summary>Both times are set.</summary>
    /// <param name="inTwoLines">In a column at the right they end at its edge, and are as close as its other lines.</param>
    public void Fit(bool inTwoLines = false)
    {
        var isRight = Anchor[0] == AnchorRule.MAX_SIDE;
        var step = isRight ? Line : LineStep;
        // One dash is enough, whether one time is missing or both.
        var (hasStart, hasEnd) = (StartTime.TextType != TextType.Dash, EndTime.TextType != TextType.Dash);
        (StartTime.SceneObject.Active, Dash.SceneObject.Active, EndTime.SceneObject.Active) = (hasStart || !hasEnd, hasStart || hasEnd, hasEnd);
        var (first, second, place) = (StartTime.DesignSize.X, hasEnd ? EndTime.DesignSize.X : 0, 0f);
        if (hasStart || hasEnd)
        {
            Dash.Text = Between();
            UIUtils.ChangeStyleRecursively(Dash.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            Dash.DesignSize = Dash.DesignSize with { X = EvenSize(Dash.GetTextSizeSimple(Dash.Text).X + 1) };
            place = hasStart ? first + Space - MultimodeText.Spare : 0;
            first = place + Dash.DesignSize.X;
        }

        var width = inTwoLines ? Math.Max(first, second) : hasEnd ? first + Space + second : first;
        var (left, up) = inTwoLines ? (Indent(first), step) : (0, 0);

        // What is anchored in the middle moves by half of its border.
        StartTime.BorderMin = new(left, up);
        Dash.BorderMin = new(left + place, up);
        EndTime.BorderMin = new(inTwoLines ? Indent(second) : first + Space, -up);
        DesignSize = new(EvenSize(width), inTwoLines ? 2 * step : Line);

        float Indent(float line) => WholePixel((width - line) / (isRight ? 1 : 2));
    }

    /// <summary>The sign with which the language joins two times.</summary>
    private static string Between() => Localization.Localize("TIME_TIME")
        .Replace("%{RT_TIME1}", "", StringComparison.Ordinal).Replace("%{RT_TIME2}", "", StringComparison.Ordinal).Trim();
}
