using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>A figure on a card, with its name above.</summary>
public sealed class ObjectInfoUnitControl : Control
{
    // From the template.
    public SpriteText header { get; set; } = null!;
    public SpriteText value { get; set; } = null!;

    /// <summary>Puts figures evenly side by side.</summary>
    /// <returns>The height that they take.</returns>
    public static float AddRow(Control parent, float top, IReadOnlyList<(string Name, string Value)> figures)
    {
        parent.InitialSize = new(1, 0);
        var share = 1f / figures.Count;
        var height = 0f;
        for (var i = 0; i < figures.Count; i++)
            if (TemplateParts.Create<ObjectInfoUnitControl>("Templates/Sharing/Figure", parent.SceneObject) is { } unit)
            {
                height = unit.DesignSize.Y;
                (unit.Anchor, unit.BorderMin, unit.BorderMax, unit.DesignSize) = ([RATIO, MAX_SIDE], new(i * share, 0), new(0, top), new(share, height));
                unit.value.RichText = true;
                unit.Show(figures[i].Name, figures[i].Value);
            }

        return height;
    }

    public void Show(string name, string figure) => (header.Text, value.Text) = (name, figure);
}
