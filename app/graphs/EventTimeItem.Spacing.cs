namespace Ostrel.NoctovaPro;

// Keeps the hours of neighbours apart. A left inset of a label moves it to the right by half, a right one to the left.
public sealed partial class EventTimeItem
{
    /// <summary>Free points between two hours; negative when they overlap.</summary>
    public static float LabelsSpacing(EventTimeItem left, EventTimeItem right) =>
        right.BorderMin.X - (right.HalfWidth) + right.LabelOffset - (left.BorderMin.X + left.HalfWidth + left.LabelOffset);

    /// <summary>Moves both outwards until the gap is there.</summary>
    public static void SpreadOutItems(EventTimeItem? left, EventTimeItem? right, float minGap, Action? completion)
    {
        if (left == null || right == null)
            return;
        if (LabelsSpacing(left, right) is var spacing && spacing < minGap)
        {
            right.SetInsets(minGap - spacing, right.Label?.BorderMax.X ?? 0);
            left.SetInsets(left.Label?.BorderMin.X ?? 0, minGap - spacing);
        }
        completion?.Invoke();
    }

    /// <param name="items">In order of time; fixed ones never move.</param>
    /// <param name="minGap">Between two hours.</param>
    public static void SpreadOutPeaks(List<(EventTimeItem Item, bool IsFixed)> items, float minGap)
    {
        for (var i = 0; i + 1 < items.Count; i++)
            if (items[i].Item.SceneObject.Active)
                SpreadOutPeaksRecursively(items, i, 1, minGap);
    }

    /// <summary>Parts a mark from its neighbour, the higher one staying, and goes on where the moved one was pushed to.</summary>
    public static void SpreadOutPeaksRecursively(List<(EventTimeItem Item, bool IsFixed)> items, int index, int direction, float minGap)
    {
        if (index < 0 || index >= items.Count)
            return;
        var next = FindNextActiveItem(items, index, direction);
        if (next < 0 || next >= items.Count)
            return;
        var (leftIndex, rightIndex) = (Math.Min(index, next), Math.Max(index, next));
        var (left, right) = (items[leftIndex], items[rightIndex]);
        var spacing = LabelsSpacing(left.Item, right.Item);
        if ((left.IsFixed && right.IsFixed) || spacing > minGap)
            return;
        var movesRight = left.Item.ValueFromJd > right.Item.ValueFromJd ? !right.IsFixed : left.IsFixed;
        var (moved, other, way) = movesRight ? (rightIndex, leftIndex, 1) : (leftIndex, rightIndex, -1);
        SpreadOut(items[moved], way, minGap - (2 * spacing));
        SpreadOutPeaksRecursively(items, items[moved].Item.SceneObject.Active ? moved : other, way, minGap);
    }

    /// <summary>The next one that is shown; -1 or the count beyond the ends.</summary>
    public static int FindNextActiveItem(List<(EventTimeItem Item, bool IsFixed)> items, int index, int direction)
    {
        do
            index += direction;
        while (index >= 0 && index < items.Count && !items[index].Item.SceneObject.Active);
        return index;
    }

    /// <summary>Pushes a label; one that was pushed the other way, or would leave its own width, vanishes.</summary>
    public static void SpreadOut((EventTimeItem Item, bool IsFixed) itemToSpread, int dir, float offset)
    {
        const float Nothing = 0.001f;
        var (item, isFixed) = itemToSpread;
        if (isFixed || Math.Abs(offset) < Nothing || item.Label is not { } label)
            return;
        var (min, max) = dir > 0 ? (offset, label.BorderMax.X) : (label.BorderMin.X, offset);
        var wasPushedBack = dir > 0 ? label.BorderMax.X != 0 : label.BorderMin.X != 0;
        if (wasPushedBack || Math.Max(Math.Abs(min), Math.Abs(max)) > label.RealTextWidth)
        {
            item.SetInsets(0, 0);
            item.SceneObject.Active = false;
        }
        else
            item.SetInsets(min, max);
    }

    internal void SetInsets(float left, float right)
    {
        if (Label is { } label)
            (label.BorderMin, label.BorderMax) = (label.BorderMin with { X = left }, label.BorderMax with { X = right });
    }

    private float HalfWidth => (Label?.RealTextWidth ?? 0) / 2;
}
