using System.Numerics;

namespace Ostrel;

/// <summary>A thumb on a track that shows a value from 0 to 1 and lets the user change it.</summary>
/// <remarks>The looks are the children "normal", "pressed" and "track"; all may be missing.</remarks>
public class Slider : Control
{
    private const double KeyStep = 0.05;

    /// <summary>The slider, its value, and whether the finger is under way: false at its first touch and when it leaves.</summary>
    public Action<Slider, double, bool>? OnChanged { get; set; }

    public Action<Slider>? OnSlideEnd { get; set; }

    /// <summary>Set from code, it may leave the range and tells nobody; the thumb stops at the ends.</summary>
    public double Progress { get; set; } = 0.5;

    public Control? normal { get; set; }
    public Control? pressed { get; set; }

    /// <summary>Reaches from the start to the thumb. Its borders say how far the thumb stays away from the ends.</summary>
    public Control? track { get; set; }

    public bool horizontal { get; set; } = true;

    /// <summary>In points.</summary>
    public Vector2 TrackBorderMin { get; set; }

    /// <summary>In points.</summary>
    public Vector2 TrackBorderMax { get; set; }

    public override bool IsScrollable => true;
    public override bool IsFocusable => true;
    public override bool HasHorizontalRespond => horizontal;
    public override bool HasVerticalRespond => !horizontal;

    public override void OnBegin(Vector2 pos)
    {
        SetPressed(true);
        Follow(pos);
        OnChanged?.Invoke(this, Progress, false);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        Follow(pos);
        OnChanged?.Invoke(this, Progress, true);
    }

    public override void OnEnd()
    {
        SetPressed(false);
        OnChanged?.Invoke(this, Progress, false);
        OnSlideEnd?.Invoke(this);
    }

    public override bool OnKey(Key key)
    {
        var (less, more) = horizontal ? (Key.Left, Key.Right) : (Key.Down, Key.Up);
        if (key != less && key != more)
            return false;
        Progress = Math.Clamp(Progress + (key == more ? KeyStep : -KeyStep), 0, 1);
        OnChanged?.Invoke(this, Progress, false);
        OnSlideEnd?.Invoke(this);
        return true;
    }

    public override bool HitTest(Vector2 pos) => this.HitsWithThumb(pos, horizontal, normal);

    public override void OnLayout()
    {
        var travel = Math.Max(0, Travel);
        var distance = Math.Clamp((float)(Progress * travel), 0, travel) / PixelScale;
        var centre = distance + TrackBorderMin.Along(horizontal);
        normal?.CentreAt(horizontal, centre);
        pressed?.CentreAt(horizontal, centre);
        if (track != null)
            track.DesignSize = track.DesignSize.WithAlong(horizontal, distance);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        normal = this.GetChild<Control>("normal") ?? normal;
        pressed = this.GetChild<Control>("pressed") ?? pressed;
        track = this.GetChild<Control>("track") ?? track;
        normal?.AnchorNear(horizontal);
        pressed?.AnchorNear(horizontal);
        SetPressed(false);
        if (track != null)
            (TrackBorderMin, TrackBorderMax) = (track.BorderMin, track.BorderMax);
        MouseControl = true;
    }

    // The way of the thumb's middle, in pixels.
    private float Travel => size.Along(horizontal) - (PixelScale * (TrackBorderMin + TrackBorderMax).Along(horizontal));

    private void Follow(Vector2 pos)
    {
        var travel = Travel;

        // Not yet laid out, or nothing left between the insets: no place means a value.
        if (!(travel > 0))
            return;
        var start = position.Along(horizontal) - (size.Along(horizontal) / 2) + (PixelScale * TrackBorderMin.Along(horizontal));
        Progress = Math.Clamp((FromScreen(pos).Along(horizontal) - start) / travel, 0, 1);
    }

    private void SetPressed(bool isPressed)
    {
        normal?.SetActive(!isPressed);
        pressed?.SetActive(isPressed);
    }
}
