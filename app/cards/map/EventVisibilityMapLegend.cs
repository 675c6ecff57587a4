/*
 * Unfolds the map's legend from a small sign and fits it to the space its parent leaves. One
 * progress value, 0 for compact and 1 for full, drives the size and both alphas. SetEventType
 * fills the list and marks its size as stale, so the next OnLayout calls Fit. A press goes through
 * Switch, OnUpdate moves the progress on, and Finish leaves one of the two views active. The views
 * and the list must be set before OnCreate, which hooks up the list's clicks.
 */
using System.Numerics;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The legend of the map: a small sign that unfolds when it is pressed.</summary>
public sealed class EventVisibilityMapLegend : Button
{
    // Points behind the word on the small sign.
    private const float EndSpace = 14;

    private readonly AnimatedFloat _compactToFullProgress = new();
    private Vector2 _prevParentSize;
    /// <summary>
    /// The borders as the template set them. Fit writes BorderMax anew from these, or each call
    /// would add to the result of the last.
    /// </summary>
    private Vector2 _topRight;
    private bool _needUpdateListSize;
    private bool _isFull;

    /// <summary>Seconds.</summary>
    public float AnimationDuration { get; set; } = 0.5f;

    /// <summary>Points below its usual place.</summary>
    public float RoomAbove
    {
        get;
        set
        {
            if (field == value)
                return;
            (field, _needUpdateListSize) = (value, true);
        }
    }

    // Set in the template.
    public Control CompactView { get; set; } = null!;
    public Control FullView { get; set; } = null!;
    public EventVisibilityMapLegendList List { get; set; } = null!;

    public void SetEventType(CalendarEventType? eventType)
    {
        SwitchToCompact(false);
        List.SetEventType(eventType);
        _needUpdateListSize = true;
        SetActive(EventVisibilityMapLegendList.RowsOf(eventType).Count > 0);
    }

    public void SwitchToCompact(bool animated) => Switch(false, animated);
    public void SwitchToFull(bool animated) => Switch(true, animated);

    public override void OnClick(Vector2 pos)
    {
        // A press while it is still moving is dropped, so a double click doesn't turn it back
        // halfway.
        if (!_compactToFullProgress.Processing)
            Switch(!_isFull, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (PixelSize == Vector2.Zero)
            SwitchToCompact(false);
        // If the parent has no size yet, Fit still clears the flag but remembers zero, so the
        // first real size differs and leads to another fit.
        if (Parent is { } room && (_needUpdateListSize || (room.PixelSize != Vector2.Zero && room.PixelSize != _prevParentSize)))
            Fit(room);
        if (_compactToFullProgress.Processing)
            ApplyProgress();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _topRight = BorderMax;
        List.Clicked = OnClick;
    }

    protected override void OnUpdate()
    {
        if (!_compactToFullProgress.Processing)
            return;
        _compactToFullProgress.Update(Clock.Delta);
        if (!_compactToFullProgress.Processing)
            Finish();
    }

    private void Switch(bool isFull, bool animated)
    {
        _isFull = isFull;
        _compactToFullProgress.StopAnimation();
        CompactView.SetActive(true);
        FullView.SetActive(true);
        // A call in mid-motion goes on from the current value instead of jumping to an end.
        _compactToFullProgress.StartAnimation(isFull ? 1 : 0, _compactToFullProgress.Current, Curve.NonLinear, animated ? AnimationDuration : 0);
        if (!animated)
        {
            _compactToFullProgress.Update(1);
            Finish();
        }
    }

    private void Finish()
    {
        ApplyProgress();
        CompactView.SetActive(!_isFull);
        FullView.SetActive(_isFull);
    }

    /// <summary>It grows while the small view fades, and the full one appears in the second half.</summary>
    private void ApplyProgress()
    {
        var p = _compactToFullProgress.Current;
        // At 0.25 the size is halfway and the small view at half alpha; at 0.5 the size is full
        // and both views are at 0.
        DesignSize = Vector2.Lerp(CompactView.DesignSize, FullView.DesignSize, Math.Min(2 * p, 1));
        CompactView.Alpha = Math.Clamp(2 * (0.5f - p), 0, 1);
        FullView.Alpha = Math.Clamp(2 * (p - 0.5f), 0, 1);
    }

    private void Fit(Control room)
    {
        (_needUpdateListSize, _prevParentSize) = (false, room.PixelSize);
        var insets = SafeZones.GetInterfaceSafeZoneInsets();
        BorderMax = _topRight + new Vector2(0, RoomAbove) + (new Vector2(insets.Right, insets.Top) / PixelScale);
        var borders = List.BorderMin + List.BorderMax;
        // The list's own borders come off here and are added again for the full view below.
        var most = room.Size(true) - BorderMin - BorderMax - borders;
        List.UpdateSize(Device.IsPortrait ? most : most with { X = most.X / 2 });
        FullView.DesignSize = List.DesignSize + borders;
        // The height stays; a word 55.3 points wide that begins at 38 gives 38 + 56 + 14 = 108.
        if (CompactView.GetChildRecursively<SpriteText>("text") is { } word)
            CompactView.DesignSize = CompactView.DesignSize with { X = word.BorderMin.X + MathF.Ceiling(word.GetTextSizeSimple(word.Text).X) + EndSpace };
        // In motion the size is left to ApplyProgress, which OnLayout calls right after this.
        if (!_compactToFullProgress.Processing)
            DesignSize = _isFull ? FullView.DesignSize : CompactView.DesignSize;
    }
}
