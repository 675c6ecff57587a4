namespace Ostrel.NoctovaPro;

/// <summary>A list on a card: its header, and rows in one column or two.</summary>
public sealed class SharingRows : Control
{
    // From the template.
    public SpriteText header { get; set; } = null!;

    /// <summary>One above the other, the length of the whole.</summary>
    public static float HeightOf(int rows, bool hasHeader) => (rows * CardTemplates.RowHeight) + (hasHeader ? CardTemplates.HeaderHeight : 0);

    /// <param name="title">Null for a list that is all of the card.</param>
    /// <param name="isWide">In one column.</param>
    /// <param name="fill">Shows an item in its row.</param>
    public void Show<T>(string? title, IReadOnlyList<T> items, bool isWide, Action<SharingRow, T> fill)
    {
        InitialSize = new(1, 0);
        header.SceneObject.Active = title != null;
        header.Text = title?.ToUpper(Localization.RegionCultureInfo) ?? "";
        var columns = isWide ? 1 : 2;
        for (var i = 0; i < items.Count; i++)
        {
            var (column, top) = (i % columns, HeightOf(i / columns, title != null));
            if (TemplateParts.Create<SharingRow>("Templates/Sharing/Row", SceneObject, row =>
                (row.BorderMin, row.BorderMax, row.DesignSize) = (new(column * 0.51f, 0), new(0, top), new(isWide ? 1 : 0.49f, CardTemplates.RowHeight))) is { } row)
                fill(row, items[i]);
        }

        DesignSize = new(0, HeightOf((items.Count + columns - 1) / columns, title != null));
    }
}
