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

    public Control? NormalLow { get; set; }
    public Control? PressedLow { get; set; }
    public Control? NormalHigh { get; set; }
    public Control? PressedHigh { get; set; }

    /// <summary>Reaches from one thumb to the other.</summary>
    public Control? Track { get; set; }

    public bool Horizontal { get; set; } = true;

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

    public override bool HitTest(Vector2 pos) => this.HitsWithThumb(pos, Horizontal, NormalLow);

    public override void OnLayout()
    {
        var length = Math.Max(0, PixelSize.Along(Horizontal));
        var low = Math.Clamp(Progress.Low * length, 0, length) / PixelScale;
        var high = Math.Clamp(Progress.High * length, 0, length) / PixelScale;
        NormalLow?.CentreAt(Horizontal, low);
        PressedLow?.CentreAt(Horizontal, low);
        NormalHigh?.CentreAt(Horizontal, high);
        PressedHigh?.CentreAt(Horizontal, high);
        if (Track == null)
            return;
        Track.BorderMin = Track.BorderMin.WithAlong(Horizontal, low);
        Track.DesignSize = Track.DesignSize.WithAlong(Horizontal, high - low);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        NormalLow = this.GetChild<Control>("normalLow") ?? NormalLow;
        NormalHigh = this.GetChild<Control>("normalHigh") ?? NormalHigh;
        PressedLow = this.GetChild<Control>("pressedLow") ?? PressedLow;
        PressedHigh = this.GetChild<Control>("pressedHigh") ?? PressedHigh;
        Track = this.GetChild<Control>("track") ?? Track;
        foreach (var look in (ReadOnlySpan<Control?>)[NormalLow, PressedLow, NormalHigh, PressedHigh])
            look?.AnchorNear(Horizontal);
        SetPressed(null);
        MouseControl = true;
    }

    /// <summary>From 0 to 1 along the whole control; none while that has no length.</summary>
    private float? Place(Vector2 pos)
    {
        var length = PixelSize.Along(Horizontal);
        if (!(length > 0))
            return null;
        return Math.Clamp((FromScreen(pos).Along(Horizontal) - PixelPosition.Along(Horizontal) + (length / 2)) / length, 0, 1);
    }

    private Bounds? Nearest(float? place) => place is { } at ? at > (Progress.Low + Progress.High) / 2 ? Bounds.High : Bounds.Low : null;

    private void SetBound(Bounds bound, float place) =>
        Progress = bound == Bounds.High ? FloatRange.CreateFromBounds(Progress.Low, place) : FloatRange.CreateFromBounds(place, Progress.High);

    private void SetPressed(Bounds? bound)
    {
        NormalLow?.SetActive(bound != Bounds.Low);
        PressedLow?.SetActive(bound == Bounds.Low);
        NormalHigh?.SetActive(bound != Bounds.High);
        PressedHigh?.SetActive(bound == Bounds.High);
    }
}
