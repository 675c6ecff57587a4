namespace Ostrel.NoctovaPro;

/// <summary>From one time to another. It is as wide as it needs to be.</summary>
public sealed class PeriodControl : Control
{
    private const float Space = 4;

    public CalendarTimeControl start { get; set; } = null!;
    public CalendarTimeControl end { get; set; } = null!;
    public SpriteText dash { get; set; } = null!;

    /// <summary>Both times are set.</summary>
    public void Fit()
    {
        // Without any time one dash is enough.
        var isEmpty = start.TextType == TextType.Dash && end.TextType == TextType.Dash;
        dash.SceneObject.Active = end.SceneObject.Active = !isEmpty;
        var width = start.DesignSize.X;
        if (!isEmpty)
        {
            UIUtils.ChangeStyleRecursively(dash.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            dash.BorderMin = new(width + Space, 0);
            dash.DesignSize = dash.DesignSize with { X = EvenSize(dash.GetTextSizeSimple(dash.Text).X + 1) };
            end.BorderMin = new(width + dash.DesignSize.X + (2 * Space), 0);
            width = end.BorderMin.X + end.DesignSize.X;
        }

        DesignSize = DesignSize with { X = EvenSize(width) };
    }
}
