using System.Numerics;

namespace Ostrel;

/// <summary>One line, as for a title. Too long for its room, it runs through it in a circle and pauses at each beginning.</summary>
/// <remarks>Then <see cref="Text"/> reads as what is shown, the line twice: don't write that back.</remarks>
public sealed class ScrollingText : SpriteText
{
    private static readonly PropertyId _shiftId = "_Shift";
    private static readonly PropertyId _needFadeId = "_NeedFade";
    private static readonly PropertyId _leftId = "_LeftFadeBorder";
    private static readonly PropertyId _rightId = "_RightFadeBorder";
    private static readonly PropertyId _widthId = "_Width";
    private static readonly PropertyId _windowId = "_Window";

    private string _realText = "";
    private float _textWidth;
    private float _scrollableWidth;
    private float _waitTimeLeft;
    private float _prevTotalWidth;
    private (SpriteFontDefinition? Font, float Size, float Scale) _measuredFor;
    private HorizontalAlignment? _realAlignment;
    private Material? _material;

    /// <summary>Width of the faded edge, in pixels.</summary>
    public float LeftFadeBorder { get; set; }

    /// <inheritdoc cref="LeftFadeBorder"/>
    public float RightFadeBorder { get; set; }

    /// <summary>Between the end of the line and its next beginning.</summary>
    public int Spaces { get; set; }

    /// <summary>Pixels a second.</summary>
    public float ScrollSpeed { get; set; }

    /// <summary>Seconds at the beginning of each round.</summary>
    public float WaitTime { get; set; }

    public override string Text
    {
        get => base.Text;
        set
        {
            _realText = value ?? "";
            if (_realAlignment is { } alignment)
                Fit(alignment);
            else
                base.Text = _realText;
        }
    }

    /// <summary>How far the line has gone, in pixels.</summary>
    public float Shift
    {
        get;
        set
        {
            field = value;
            _material?.Set(_shiftId, value);
        }
    }

    public float TotalWidth => PixelSize.X;
    public float ScrollingWidth => TotalWidth - LeftFadeBorder - RightFadeBorder;
    public float MinShift => 0;
    public float MaxShift => _scrollableWidth;
    public bool NeedScrolling => _textWidth > TotalWidth;
    public bool IsScrolling => base.Text != _realText;

    private bool NeedFade
    {
        set => _material?.Set(_needFadeId, value ? 1f : 0);
    }

    public override void Init()
    {
        // A key may stand in it, and it must be asked for once.
        base.Text = _realText;
        base.Init();
    }

    public override void OnLayout()
    {
        if (TotalWidth != _prevTotalWidth || NeedScrolling != IsScrolling || _measuredFor != (Font, BaseCharacterSize, PixelScale))
            Text = _realText;
        _prevTotalWidth = TotalWidth;
        base.OnLayout();
        if (!NeedScrolling || _material == null)
            return;
        _material.Set(_leftId, LeftFadeBorder);
        _material.Set(_rightId, RightFadeBorder);
        _material.Set(_widthId, ScrollingWidth);
        var scale = SceneObject.WorldScale.X;
        _material.Set(_windowId, new Vector4(SceneObject.Position.X - (TotalWidth / 2 * scale), scale, _scrollableWidth, 0));
    }

    protected override void OnCreate()
    {
        TruncateMode = TruncateMode.DoNothing;
        _realAlignment = HorizontalAlignment;
        base.OnCreate();
        if (Resources.Load<Material>("Materials/ScrollingText") is { } material)
            TextMaterial = _material = new Material(material);
        NeedFade = NeedScrolling;
    }

    protected override void OnUpdate()
    {
        if (!NeedScrolling)
            return;
        if (_waitTimeLeft > 0)
        {
            _waitTimeLeft -= Clock.Delta;
            if (_waitTimeLeft > 0)
                return;
        }

        var next = Shift + (Clock.Delta * ScrollSpeed);
        if (next > _scrollableWidth)
            (next, _waitTimeLeft) = (0, WaitTime);
        Shift = next;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _material?.Dispose();
    }

    private void Fit(HorizontalAlignment alignment)
    {
        _measuredFor = (Font, BaseCharacterSize, PixelScale);
        _textWidth = Width(_realText);
        (Shift, _waitTimeLeft) = (0, 0);
        if (NeedScrolling)
        {
            var shown = _realText + new string(' ', Spaces) + _realText;
            HorizontalAlignment = HorizontalAlignment.Left;
            base.Text = shown;
            (_scrollableWidth, _waitTimeLeft) = (Width(shown) - _textWidth, WaitTime);
        }
        else
        {
            HorizontalAlignment = alignment;
            base.Text = _realText;
        }

        NeedFade = NeedScrolling;
    }

    private float Width(string text) => GetTextSizeSimple(text).X * PixelScale;
}
