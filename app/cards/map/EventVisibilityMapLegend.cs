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
    private Vector2 _topRight;
    private bool _needUpdateListSize;
    private bool _isFull;

    /// <summary>Seconds.</summary>
    public float _animationDuration { get; set; } = 0.5f;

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
    public Control _compactView { get; set; } = null!;
    public Control _fullView { get; set; } = null!;
    public EventVisibilityMapLegendList _list { get; set; } = null!;

    public void SetEventType(CalendarEventType? eventType)
    {
        SwitchToCompact(false);
        _list.SetEventType(eventType);
        _needUpdateListSize = true;
        SetActive(EventVisibilityMapLegendList.RowsOf(eventType).Count > 0);
    }

    public void SwitchToCompact(bool animated) => Switch(false, animated);
    public void SwitchToFull(bool animated) => Switch(true, animated);

    public override void OnClick(Vector2 pos)
    {
        if (!_compactToFullProgress.Processing)
            Switch(!_isFull, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (size == Vector2.Zero)
            SwitchToCompact(false);
        if (parent is { } room && (_needUpdateListSize || (room.size != Vector2.Zero && room.size != _prevParentSize)))
            Fit(room);
        if (_compactToFullProgress.Processing)
            ApplyProgress();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _topRight = BorderMax;
        _list.Clicked = OnClick;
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
        _compactView.SetActive(true);
        _fullView.SetActive(true);
        _compactToFullProgress.StartAnimation(isFull ? 1 : 0, _compactToFullProgress.Current, Curve.NonLinear, animated ? _animationDuration : 0);
        if (!animated)
        {
            _compactToFullProgress.Update(1);
            Finish();
        }
    }

    private void Finish()
    {
        ApplyProgress();
        _compactView.SetActive(!_isFull);
        _fullView.SetActive(_isFull);
    }

    /// <summary>It grows while the small view fades, and the full one appears in the second half.</summary>
    private void ApplyProgress()
    {
        var p = _compactToFullProgress.Current;
        DesignSize = Vector2.Lerp(_compactView.DesignSize, _fullView.DesignSize, Math.Min(2 * p, 1));
        _compactView.alpha = Math.Clamp(2 * (0.5f - p), 0, 1);
        _fullView.alpha = Math.Clamp(2 * (p - 0.5f), 0, 1);
    }

    private void Fit(Control room)
    {
        (_needUpdateListSize, _prevParentSize) = (false, room.size);
        var insets = SafeZones.GetInterfaceSafeZoneInsets();
        BorderMax = _topRight + new Vector2(0, RoomAbove) + (new Vector2(insets.right, insets.top) / PixelScale);
        var borders = _list.BorderMin + _list.BorderMax;
        var most = room.Size(true) - BorderMin - BorderMax - borders;
        _list.UpdateSize(Device.IsPortrait ? most : most with { X = most.X / 2 });
        _fullView.DesignSize = _list.DesignSize + borders;
        if (_compactView.GetChildRecursively<SpriteText>("text") is { } word)
            _compactView.DesignSize = _compactView.DesignSize with { X = word.BorderMin.X + MathF.Ceiling(word.GetTextSizeSimple(word.Text).X) + EndSpace };
        if (!_compactToFullProgress.Processing)
            DesignSize = _isFull ? _fullView.DesignSize : _compactView.DesignSize;
    }
}
