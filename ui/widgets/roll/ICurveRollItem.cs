namespace Ostrel;

/// <summary>An item that changes its looks on its way along the curve.</summary>
public interface ICurveRollItem
{
    /// <summary>Comes with every layout.</summary>
    void VisualProgressDidChanged(float progress);
}
