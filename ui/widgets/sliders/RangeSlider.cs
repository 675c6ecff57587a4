using System.Numerics;

namespace Ostrel;

/// <summary>Two thumbs that mark a range between 0 and 1; the nearer one follows the finger.</summary>
/// <remarks>
/// The looks are the children "normalLow" and "normalHigh", which it needs, "pressedLow", "pressedHigh" and "track".
/// Pulled past the other thumb, a thumb stays there and the other one goes on with the finger.
/// </remarks>
public class RangeSlider : Control
{
    private Bounds? _lastNearest;

    public enum Bounds
    {
        Low = 0,
        High = 1,
    }

    /// <summary>The slider, its range, and whether the finger is under way: false at its first touch and when it leaves.</summary>
    public Action<RangeSlider, FloatRange, bool>? OnChanged { get; set; }

    public Action<RangeSlider>? OnSlideEnd { get; set; }

    /// <summary>Set from code, it tells nobody.</summary>
    public FloatRange Progress { get; set; } = FloatRange.CreateFromBounds(0.25f, 0.75f);

    public Control? normalLow { get; set; }
    public Control? pressedLow { get; set; }
    public Control? normalHigh { get; set; }
    public Control? pressedHigh { get; set; }

    /// <summary>Reaches from one thumb to the other.</summary>
    public Control? track { get; set; }

    public bool horizontal { get; set; } = true;

    public override bool IsScrollable => true;

    // An upright one too: lists that hold it scroll up and down.
    public override bool HasHorizontalRespond => true;
    public override bool HasVerticalRespond => false;

    public override void OnBegin(Vector2 pos)
    {
        var place = Place(pos);
        _lastNearest = Nearest(place);
        if (_lastNearest is not { } bound)
            return;
        SetPressed(bound);
        SetBound(bound, place!.Value);
        OnChanged?.Invoke(this, Progress, false);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        var place = Place(pos);
        if (Nearest(place) is not { } bound)
            return;
        if (_lastNearest is { } last && last != bound)
        {
            var other = last == Bounds.Low ? Progress.High : Progress.Low;
            Progress = FloatRange.CreateFromBounds(other, other);
        }

        _lastNearest = bound;
        SetPressed(bound);
        SetBound(bound, place!.Value);
        OnChanged?.Invoke(this, Progress, true);
    }

    public override void OnEnd()
    {
        _lastNearest = null;
        SetPressed(null);
        OnChanged?.Invoke(this, Progress, false);
        OnSlideEnd?.Invoke(this);
    }

    public override bool HitTest(Vector2 pos) => this.HitsWithThumb(pos, horizontal, normalLow);

    public override void OnLayout()
    {
        var length = Math.Max(0, size.Along(horizontal));
        var low = Math.Clamp(Progress.Low * length, 0, length) / PixelScale;
        var high = Math.Clamp(Progress.High * length, 0, length) / PixelScale;
        normalLow?.CentreAt(horizontal, low);
        pressedLow?.CentreAt(horizontal, low);
        normalHigh?.CentreAt(horizontal, high);
        pressedHigh?.CentreAt(horizontal, high);
        if (track == null)
            return;
        track.BorderMin = track.BorderMin.WithAlong(horizontal, low);
        track.DesignSize = track.DesignSize.WithAlong(horizontal, high - low);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        normalLow = this.GetChild<Control>("normalLow") ?? normalLow;
        normalHigh = this.GetChild<Control>("normalHigh") ?? normalHigh;
        pressedLow = this.GetChild<Control>("pressedLow") ?? pressedLow;
        pressedHigh = this.GetChild<Control>("pressedHigh") ?? pressedHigh;
        track = this.GetChild<Control>("track") ?? track;
        foreach (var look in (ReadOnlySpan<Control?>)[normalLow, pressedLow, normalHigh, pressedHigh])
            look?.AnchorNear(horizontal);
        SetPressed(null);
        MouseControl = true;
    }

    /// <summary>From 0 to 1 along the whole control; none while that has no length.</summary>
    private float? Place(Vector2 pos)
    {
        var length = size.Along(horizontal);
        if (!(length > 0))
            return null;
        return Math.Clamp((FromScreen(pos).Along(horizontal) - position.Along(horizontal) + (length / 2)) / length, 0, 1);
    }

    private Bounds? Nearest(float? place) => place is { } at ? at > (Progress.Low + Progress.High) / 2 ? Bounds.High : Bounds.Low : null;

    private void SetBound(Bounds bound, float place) =>
        Progress = bound == Bounds.High ? FloatRange.CreateFromBounds(Progress.Low, place) : FloatRange.CreateFromBounds(place, Progress.High);

    private void SetPressed(Bounds? bound)
    {
        normalLow?.SetActive(bound != Bounds.Low);
        pressedLow?.SetActive(bound == Bounds.Low);
        normalHigh?.SetActive(bound != Bounds.High);
        pressedHigh?.SetActive(bound == Bounds.High);
    }
}
