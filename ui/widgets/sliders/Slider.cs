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

    public Control? Normal { get; set; }
    public Control? Pressed { get; set; }

    /// <summary>Reaches from the start to the thumb. Its borders say how far the thumb stays away from the ends.</summary>
    public Control? Track { get; set; }

    public bool Horizontal { get; set; } = true;

    /// <summary>In points.</summary>
    public Vector2 TrackBorderMin { get; set; }

    /// <summary>In points.</summary>
    public Vector2 TrackBorderMax { get; set; }

    public override bool IsScrollable => true;
    public override bool IsFocusable => true;
    public override bool HasHorizontalRespond => Horizontal;
    public override bool HasVerticalRespond => !Horizontal;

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
        // The last of a quick drag may lie in the frame in which it ends.
        Follow(MouseManager.Place);
        SetPressed(false);
        OnChanged?.Invoke(this, Progress, false);
        OnSlideEnd?.Invoke(this);
    }

    public override bool OnKey(Key key)
    {
        var (less, more) = Horizontal ? (Key.Left, Key.Right) : (Key.Down, Key.Up);
        if (key != less && key != more)
            return false;
        Progress = Math.Clamp(Progress + (key == more ? KeyStep : -KeyStep), 0, 1);
        OnChanged?.Invoke(this, Progress, false);
        OnSlideEnd?.Invoke(this);
        return true;
    }

    public override bool HitTest(Vector2 pos) => this.HitsWithThumb(pos, Horizontal, Normal);

    public override void OnLayout()
    {
        var travel = Math.Max(0, Travel);
        var distance = Math.Clamp((float)(Progress * travel), 0, travel) / PixelScale;
        var centre = distance + TrackBorderMin.Along(Horizontal);
        Normal?.CentreAt(Horizontal, centre);
        Pressed?.CentreAt(Horizontal, centre);
        if (Track != null)
            Track.DesignSize = Track.DesignSize.WithAlong(Horizontal, distance);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Normal = this.GetChild<Control>("normal") ?? Normal;
        Pressed = this.GetChild<Control>("pressed") ?? Pressed;
        Track = this.GetChild<Control>("track") ?? Track;
        Normal?.AnchorNear(Horizontal);
        Pressed?.AnchorNear(Horizontal);
        SetPressed(false);
        if (Track != null)
            (TrackBorderMin, TrackBorderMax) = (Track.BorderMin, Track.BorderMax);
        MouseControl = true;
    }

    // The way of the thumb's middle, in pixels.
    private float Travel => PixelSize.Along(Horizontal) - (PixelScale * (TrackBorderMin + TrackBorderMax).Along(Horizontal));

    private void Follow(Vector2 pos)
    {
        var travel = Travel;

        // Not yet laid out, or nothing left between the insets: no place means a value.
        if (!(travel > 0))
            return;
        var start = PixelPosition.Along(Horizontal) - (PixelSize.Along(Horizontal) / 2) + (PixelScale * TrackBorderMin.Along(Horizontal));
        Progress = Math.Clamp((FromScreen(pos).Along(Horizontal) - start) / travel, 0, 1);
    }

    private void SetPressed(bool isPressed)
    {
        Normal?.SetActive(!isPressed);
        Pressed?.SetActive(isPressed);
    }
}
