using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>An endless roll of items along a curve. It follows the finger, and comes to rest with an item in each slot.</summary>
/// <remarks>Whoever derives from it brings the curve and the items; by itself it shows nothing.</remarks>
public partial class CurveRoll : Control, ICurveRoll
{
    private readonly Dictionary<int, Control?> _visibleItems = [];

    /// <summary>How many slots the curve has.</summary>
    public int VisibleCount { get; set; } = 5;

    /// <summary>So far from the curve's items a touch still hits, in points.</summary>
    public float ColliderMargin { get; set; } = 20;

    public Control? GetItem(int index) => _visibleItems.GetValueOrDefault(index);

    /// <summary>Lets all items go; the next layout asks for new ones.</summary>
    public void ResetContent()
    {
        foreach (var (index, item) in _visibleItems)
            Drop(item, index);
        _visibleItems.Clear();
    }

    public virtual Control? CreateItem(int index) => null;
    public virtual bool WillItemDestroy(Control control, int index) => true;
    public virtual void OnItemClick(int index) { }
    public virtual Vector2 CurveOffset(float progress) => Vector2.Zero;
    public virtual Vector2 CurveSize(float progress) => Vector2.Zero;

    public override void OnLayout()
    {
        var first = (int)MathF.Floor(ScrollPosition);
        for (var index = first; index <= first + VisibleCount; index++)
        {
            if (!IsInView(index))
                continue;
            if (!_visibleItems.TryGetValue(index, out var item))
                _visibleItems[index] = item = Adopt(CreateItem(index));
            if (item != null)
                Place(item, (index + 0.5f - ScrollPosition) / VisibleCount);
        }

        foreach (var (index, item) in _visibleItems)
        {
            if (IsInView(index))
                continue;
            _visibleItems.Remove(index);
            Drop(item, index);
        }
    }

    /// <summary>The item whose middle is nearest.</summary>
    public override void OnClick(Vector2 pos)
    {
        var place = FromScreen(pos);
        var (nearest, best) = ((int?)null, float.PositiveInfinity);
        foreach (var (index, item) in _visibleItems)
            if (item != null && Vector2.DistanceSquared(item.PixelPosition, place) is var distance && distance < best)
                (nearest, best) = (index, distance);
        if (nearest is { } chosen)
            OnItemClick(chosen);
    }

    /// <summary>From half a slot before the curve to half a slot behind it.</summary>
    private bool IsInView(int index) => index - ScrollPosition > -1 && index - ScrollPosition < VisibleCount;

    private Control? Adopt(Control? item)
    {
        item?.SceneObject.SetParent(SceneObject);
        item?.SceneObject.SetLayer(SceneObject.Layer);
        return item;
    }

    private void Place(Control item, float progress)
    {
        if (item.Anchor is not [MIN_SIDE, MIN_SIDE])
            item.Anchor = [MIN_SIDE, MIN_SIDE];
        item.DesignSize = CurveSize(progress);
        item.BorderMin = CurveOffset(progress) - (item.ExpectedSize(this, inPoints: true) / 2);
        (item as ICurveRollItem)?.VisualProgressDidChanged(progress);
    }

    private void Drop(Control? item, int index)
    {
        if (item != null && WillItemDestroy(item, index))
            item.SceneObject.Destroy();
    }
}
