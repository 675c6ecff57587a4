using System.Numerics;

namespace Ostrel;

/// <summary>What a roll asks about its items and its curve. Places on the curve go from 0, its beginning, to 1.</summary>
public interface ICurveRoll
{
    /// <summary>The control of an index, which may be any whole number; none leaves its slot empty.</summary>
    Control? CreateItem(int index);

    /// <summary>An item leaves the roll; false keeps its object alive for whoever wants to use it again.</summary>
    bool WillItemDestroy(Control control, int index);

    void OnItemClick(int index);

    /// <summary>In points from the roll's lower left corner.</summary>
    Vector2 CurveOffset(float progress);

    /// <summary>The size of an item at that place, in points.</summary>
    Vector2 CurveSize(float progress);
}
