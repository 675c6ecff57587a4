namespace Ostrel.NoctovaPro;

/// <summary>The open quick settings: the row that closes them, and the grid.</summary>
public class FullView : Control
{
    public Control? ToCompactButton { get; set; }
    public CellsGrid? Grid { get; set; }

    /// <summary>Takes the height that it needs at this width, in points.</summary>
    public float GetHeight(float parentWidth)
    {
        DesignSize = DesignSize with { Y = (ToCompactButton?.DesignSize.Y ?? 0) + (Grid?.GetHeight(parentWidth) ?? 0) };
        return DesignSize.Y;
    }
}
