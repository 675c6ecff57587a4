namespace Ostrel.NoctovaPro;

/// <summary>A list on a card: its header, and rows in one column or two.</summary>
public sealed class SharingRows : Control
{
    private readonly List<SharingRow> _rows = [];

    // From the template.
    public SpriteText Header { get; set; } = null!;

    /// <summary>Some icons are still on their way.</summary>
    public bool IsWaiting => _rows.Exists(static row => row.Icon.IsWaiting);

    /// <summary>One above the other, the length of the whole.</summary>
    public static float HeightOf(int rows, bool hasHeader) => (rows * CardTemplates.RowHeight) + (hasHeader ? CardTemplates.HeaderHeight : 0);

    /// <param name="title">Null for a list that is all of the card.</param>
    /// <param name="isWide">In one column.</param>
    /// <param name="fill">Shows an item in its row.</param>
    public void Show<T>(string? title, IReadOnlyList<T> items, bool isWide, Action<SharingRow, T> fill)
    {
        InitialSize = new(1, 0);
        Header.SceneObject.Active = title != null;
        Header.Text = title?.InCapitals() ?? "";
        var (columns, share) = isWide ? (1, 1f) : (2, 0.49f);
        for (var i = 0; i < items.Count; i++)
        {
            var (column, top) = (i % columns, HeightOf(i / columns, title != null));
            if (TemplateParts.Create<SharingRow>("Templates/Sharing/Row", SceneObject, row =>
                (row.BorderMin, row.BorderMax, row.DesignSize) = (new(column * 0.51f, 0), new(0, top), new(share, CardTemplates.RowHeight))) is { } row)
            {
                fill(row, items[i]);
                _rows.Add(row);
            }
        }

        DesignSize = new(0, HeightOf((items.Count + columns - 1) / columns, title != null));
    }

    /// <summary>Where two columns would cut a text, the first rows take the whole width.</summary>
    /// <param name="most">Rows for which there is room one above the other.</param>
    public void KeepTextsWhole(int most)
    {
        if (_rows.TrueForAll(static row => row.HasRoom || row.DesignSize.X == 1))
            return;
        var (kept, hasHeader) = (Math.Min(most, _rows.Count), Header.SceneObject.Active);
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].SceneObject.Active = i < kept;
            (_rows[i].BorderMin, _rows[i].BorderMax, _rows[i].DesignSize) = (default, new(0, HeightOf(i, hasHeader)), new(1, CardTemplates.RowHeight));
        }

        DesignSize = new(0, HeightOf(kept, hasHeader));
    }
}
