namespace Ostrel.NoctovaPro;

/// <summary>Rows of cells that share the width. A row is as high as its controls want to be.</summary>
public class TileGrid : CellsGrid
{
    /// <summary>Between cells and between rows, in points.</summary>
    public float Gap { get; set; } = 8;

    /// <summary>At both sides and below, in points.</summary>
    public float Margin { get; set; } = 20;

    /// <summary>The names on its tiles have one size.</summary>
    public static Line Row(params ReadOnlySpan<Control> controls)
    {
        TextRow.Join(controls);
        var row = new Line();
        foreach (var control in controls)
            row.Cells.Add(new() { Control = control });
        return row;
    }

    public override float GetHeight(float parentWidth)
    {
        var height = Margin;
        foreach (var row in Rows)
            height += HeightOf(row) + Gap;
        DesignSize = DesignSize with { Y = height - (Rows.Count > 0 ? Gap : 0) };
        return DesignSize.Y;
    }

    public override void OnLayout()
    {
        var room = Size(true).X - (2 * Margin);
        var top = 0f;
        foreach (var row in Rows)
        {
            var columns = 0;
            foreach (var cell in row.Cells)
                columns += cell.Width;
            var (left, height, column) = (Margin, HeightOf(row), (room - (Gap * (columns - 1))) / columns);
            foreach (var cell in row.Cells)
            {
                var width = (column * cell.Width) + (Gap * (cell.Width - 1));
                if (cell.Control is { } control)
                {
                    var start = WholePixel(left);
                    (control.BorderMin, control.BorderMax) = (control.BorderMin with { X = start }, control.BorderMax with { Y = top });
                    control.DesignSize = new(WholePixel(left + width) - start, control.DesignSize.Y);
                }

                left += width + Gap;
            }

            top += height + Gap;
        }
    }

    private static float HeightOf(Line row)
    {
        var height = 0f;
        foreach (var cell in row.Cells)
            height = Math.Max(height, cell.Control?.DesignSize.Y ?? 0);
        return height;
    }
}
