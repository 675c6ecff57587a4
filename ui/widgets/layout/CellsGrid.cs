namespace Ostrel;

/// <summary>Rows of square cells that grow with the width.</summary>
/// <remarks>Its parent asks for <see cref="GetHeight"/> before it is laid out.</remarks>
public class CellsGrid : Control
{
    private float _borderWidth;

    /// <summary>Side of a cell, in points, where there is no room to spare.</summary>
    public float itemWidth { get; set; }

    /// <summary>Cells of a full row.</summary>
    public int rowItemCount { get; set; } = 1;
    public List<Line> Rows { get; } = [];

    /// <summary>Taken off the spare room of each gap before it is shared out.</summary>
    public float itemWidthCorrection { get; set; }
    public float calculatedItemWidth { get; private set; }

    /// <summary>Half of the spare room goes into the cells, the rest into the gaps.</summary>
    public virtual float GetHeight(float parentWidth)
    {
        var spare = ((parentWidth - (itemWidth * rowItemCount)) / (rowItemCount + 1)) - itemWidthCorrection;
        calculatedItemWidth = itemWidth + (Math.Max(spare, 0) * 0.5f);
        _borderWidth = (parentWidth - (calculatedItemWidth * rowItemCount)) / (rowItemCount + 1);
        DesignSize = DesignSize with { Y = Rows.Count * (_borderWidth + calculatedItemWidth) };
        return DesignSize.Y;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var top = 0f;
        foreach (var row in Rows)
        {
            var left = _borderWidth;
            foreach (var cell in row.cells)
            {
                var width = (calculatedItemWidth * cell.width) + (_borderWidth * (cell.width - 1));
                if (cell.control is { } control)
                {
                    control.BorderMin = control.BorderMin with { X = left };
                    control.BorderMax = control.BorderMax with { Y = top };
                    control.DesignSize = new(width, calculatedItemWidth);
                }
                left += _borderWidth + width;
            }
            top += calculatedItemWidth + _borderWidth;
        }
    }

    public sealed class Line
    {
        public List<Cell> cells { get; } = [];
    }

    public sealed class Cell
    {
        public Control? control { get; set; }

        /// <summary>Columns that it spans.</summary>
        public int width { get; set; } = 1;
    }
}
