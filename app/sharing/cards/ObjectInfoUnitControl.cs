/*
 * Lays out a row of figures, each a name above its value, across the width of a card. AddRow
 * creates a unit for each figure, fills it through Show, measures its texts and divides the width
 * by what they need. It returns the row's height, which callers add to the top of the next row to
 * stack them.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>A figure on a card, with its name above.</summary>
public sealed class ObjectInfoUnitControl : Control
{
    // From the template.
    public SpriteText Header { get; set; } = null!;
    public SpriteText Value { get; set; } = null!;

    /// <summary>Puts figures side by side: evenly, unless one needs more.</summary>
    /// <returns>The height that they take.</returns>
    public static float AddRow(Control parent, float top, IReadOnlyList<(string Name, string Value)> figures)
    {
        const float Width = BaseSharing.DefaultFrameSize - (2 * CardTemplates.Side), Gap = 20;
        parent.InitialSize = new(1, 0);
        var units = new List<ObjectInfoUnitControl>();
        foreach (var (name, value) in figures)
            if (TemplateParts.Create<ObjectInfoUnitControl>("Templates/Sharing/Figure", parent.SceneObject) is { } unit)
            {
                // Values may carry markup, such as the smaller degrees in the Moon's times, which
                // would otherwise be measured and shown as plain letters.
                unit.Value.RichText = true;
                unit.Show(name, value);
                units.Add(unit);
            }

        // The share of the width that each unit needs at full letter size, gap included. Only if
        // these exceed the whole row are they taken again at the smallest size.
        var needed = units.ConvertAll(static unit => Math.Max(Needed(unit.Header, false), Needed(unit.Value, false)));
        if (needed.Sum() > 1)
            needed = units.ConvertAll(static unit => Math.Max(Needed(unit.Header, true), Needed(unit.Value, true)));
        var isEven = needed.TrueForAll(share => share <= 1f / units.Count);
        var (left, height) = (0f, 0f);
        for (var i = 0; i < units.Count; i++)
        {
            // Unless even, each unit gets its need and an equal part of what is left. Needs of
            // 0.5, 0.2 and 0.1 leave 0.2, so the shares are about 0.567, 0.267 and 0.167. If the
            // needs exceed 1, the rest is negative and each gives up the same amount, so the sum
            // stays 1.
            var (unit, share) = (units[i], isEven ? 1f / units.Count : needed[i] + ((1 - needed.Sum()) / units.Count));
            height = unit.DesignSize.Y;
            (unit.Anchor, unit.BorderMin, unit.BorderMax, unit.DesignSize) = ([RATIO, MAX_SIDE], new(left, 0), new(0, top), new(share, height));
            left += share;
        }

        // Zero if there was no figure to show.
        return height;

        static float Needed(SpriteText text, bool isSmall) =>
            (text.GetTextWidthForCharacterSize(text.Text, isSmall ? text.MinCharacterSize : text.BaseCharacterSize) + Gap) / Width;
    }

    public void Show(string name, string figure) => (Header.Text, Value.Text) = (name, figure);
}
