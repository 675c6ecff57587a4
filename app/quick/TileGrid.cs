namespace Ostrel.NoctovaPro;

/// <summary>Rows of cells that share the width. A row is as high as its controls want to be.</summary>
public class TileGrid : CellsGrid
{
    /// <summary>Between cells and between rows, in points.</summary>
    public float gap { get; set; } = 8;

    /// <summary>At both sides and below, in points.</summary>
    public float margin { get; set; } = 20;

    /// <summary>The names on its tiles have one size.</summary>
    public static Line Row(params ReadOnlySpan<Control> controls)
    {
        TextRow.Join(controls);
        var row = new Line();
        foreach (var control in controls)
            row.cells.Add(new() { control = control });
        return row;
    }

    public override float GetHeight(float parentWidth)
    {
        var height = margin;
        foreach (var row in Rows)
            height += HeightOf(row) + gap;
        DesignSize = DesignSize with { Y = height - (Rows.Count > 0 ? gap : 0) };
        return DesignSize.Y;
    }

    public override void OnLayout()
    {
        var room = Size(true).X - (2 * margin);
        var top = 0f;
        foreach (var row in Rows)
        {
            var columns = 0;
            foreach (var cell in row.cells)
                columns += cell.width;
            var (left, height, column) = (margin, HeightOf(row), (room - (gap * (columns - 1))) / columns);
            foreach (var cell in row.cells)
            {
                var width = (column * cell.width) + (gap * (cell.width - 1));
                if (cell.control is { } control)
                {
                    var start = WholePixel(left);
                    (control.BorderMin, control.BorderMax) = (control.BorderMin with { X = start }, control.BorderMax with { Y = top });
                    control.DesignSize = new(WholePixel(left + width) - start, control.DesignSize.Y);
                }

                left += width + gap;
            }

            top += height + gap;
        }
    }

    private static float HeightOf(Line row)
    {
        var height = 0f;
        foreach (var cell in row.cells)
            height = Math.Max(height, cell.control?.DesignSize.Y ?? 0);
        return height;
    }
}
