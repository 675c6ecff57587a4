namespace Ostrel.NoctovaPro;

/// <summary>A time with a figure that belongs to it. It is as wide as it needs to be.</summary>
public sealed class MoonTextBlockWithIcon : Control
{
    private const float Space = 8, Spare = 2;

    public CalendarTimeControl Time { get; set; } = null!;
    public SpriteText Value { get; set; } = null!;

    /// <summary>After the time is set.</summary>
    public void Init(string figure)
    {
        UIUtils.ChangeStyleRecursively(Value.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Value.Text = figure;
        var width = Value.GetTextSizeSimple(figure).X + Spare;
        Value.BorderMin = Value.BorderMin with { X = Time.DesignSize.X + Space };
        Value.DesignSize = Value.DesignSize with { X = width };
        DesignSize = DesignSize with { X = EvenSize(Time.DesignSize.X + Space + width) };
    }
}
