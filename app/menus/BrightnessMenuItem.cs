namespace Ostrel.NoctovaPro;

/// <summary>A slider from nothing to all, with a title.</summary>
public sealed class BrightnessMenuItem(string? name, string? text) : SliderMenuItem(name, "ListItemBrightness")
{
    public override float Space => IsVisible ? 2 * (Controller?.DefaultItemHeight ?? 0) : 0;

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        base.Fill(row, controller, builder);
        row.Title = Localize(text);
    }
}
