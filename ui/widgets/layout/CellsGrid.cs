namespace Ostrel;

/// <summary>Rows of square cells that grow with the width.</summary>
/// <remarks>Its parent asks for <see cref="GetHeight"/> before it is laid out.</remarks>
public class CellsGrid : Control
{
    private float _borderWidth;

    /// <summary>Side of a cell, in points, where there is no room to spare.</summary>
    public float ItemWidth { get; set; }

    /// <summary>Cells of a full row.</summary>
    public int RowItemCount { get; set; } = 1;
    public List<Line> Rows { get; } = [];

    /// <summary>Taken off the spare room of each gap before it is shared out.</summary>
    public float ItemWidthCorrection { get; set; }
    public float CalculatedItemWidth { get; private set; }

    /// <summary>Half of the spare room goes into the cells, the rest into the gaps.</summary>
    public virtual float GetHeight(float parentWidth)
    {
        var spare = ((parentWidth - (ItemWidth * RowItemCount)) / (RowItemCount + 1)) - ItemWidthCorrection;
        CalculatedItemWidth = ItemWidth + (Math.Max(spare, 0) * 0.5f);
        _borderWidth = (parentWidth - (CalculatedItemWidth * RowItemCount)) / (RowItemCount + 1);
        DesignSize = DesignSize with { Y = Rows.Count * (_borderWidth + CalculatedItemWidth) };
        return DesignSize.Y;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var top = 0f;
        foreach (var row in Rows)
        {
            var left = _borderWidth;
            foreach (var cell in row.Cells)
            {
                var width = (CalculatedItemWidth * cell.Width) + (_borderWidth * (cell.Width - 1));
                if (cell.Control is { } control)
                {
                    control.BorderMin = control.BorderMin with { X = left };
                    control.BorderMax = control.BorderMax with { Y = top };
                    control.DesignSize = new(width, CalculatedItemWidth);
                }
                left += _borderWidth + width;
            }
            top += CalculatedItemWidth + _borderWidth;
        }
    }

    public sealed class Line
    {
        public List<Cell> Cells { get; } = [];
    }

    public sealed class Cell
    {
        public Control? Control { get; set; }

        /// <summary>Columns that it spans.</summary>
        public int Width { get; set; } = 1;
    }
}
