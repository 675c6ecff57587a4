using System.Numerics;

namespace Ostrel;

/// <summary>One line, as for a title. Too long for its room, it runs through it in a circle and pauses at each beginning.</summary>
/// <remarks>Then <see cref="Text"/> reads as what is shown, the line twice: don't write that back.</remarks>
public sealed class ScrollingText : SpriteText
{
    private static readonly PropertyId ShiftId = "_Shift";
    private static readonly PropertyId NeedFadeId = "_NeedFade";
    private static readonly PropertyId LeftId = "_LeftFadeBorder";
    private static readonly PropertyId RightId = "_RightFadeBorder";
    private static readonly PropertyId WidthId = "_Width";
    private static readonly PropertyId WindowId = "_Window";

    private string _realText = "";
    private float _textWidth;
    private float _scrollableWidth;
    private float _waitTimeLeft;
    private float _prevTotalWidth;
    private (SpriteFontDefinition? Font, float Size, float Scale) _measuredFor;
    private HorizontalAlignment? _realAlignment;
    private Material? _material;

    /// <summary>Width of the faded edge, in pixels.</summary>
    public float _leftFadeBorder { get; set; }

    /// <inheritdoc cref="_leftFadeBorder"/>
    public float _rightFadeBorder { get; set; }

    /// <summary>Between the end of the line and its next beginning.</summary>
    public int _spaces { get; set; }

    /// <summary>Pixels a second.</summary>
    public float _scrollSpeed { get; set; }

    /// <summary>Seconds at the beginning of each round.</summary>
    public float _waitTime { get; set; }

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
            _material?.Set(ShiftId, value);
        }
    }

    public float TotalWidth => size.X;
    public float ScrollingWidth => TotalWidth - _leftFadeBorder - _rightFadeBorder;
    public float MinShift => 0;
    public float MaxShift => _scrollableWidth;
    public bool NeedScrolling => _textWidth > TotalWidth;
    public bool IsScrolling => base.Text != _realText;

    private bool NeedFade
    {
        set => _material?.Set(NeedFadeId, value ? 1f : 0);
    }

    public override void Init()
    {
        // A key may stand in it, and it must be asked for once.
        base.Text = _realText;
        base.Init();
    }

    public override void OnLayout()
    {
        if (TotalWidth != _prevTotalWidth || NeedScrolling != IsScrolling || _measuredFor != (font, BaseCharacterSize, PixelScale))
            Text = _realText;
        _prevTotalWidth = TotalWidth;
        base.OnLayout();
        if (!NeedScrolling || _material == null)
            return;
        _material.Set(LeftId, _leftFadeBorder);
        _material.Set(RightId, _rightFadeBorder);
        _material.Set(WidthId, ScrollingWidth);
        var scale = SceneObject.WorldScale.X;
        _material.Set(WindowId, new Vector4(SceneObject.Position.X - (TotalWidth / 2 * scale), scale, _scrollableWidth, 0));
    }

    protected override void OnCreate()
    {
        TruncateMode = TruncateMode.DoNothing;
        _realAlignment = horizontalAlignment;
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

        var next = Shift + (Clock.Delta * _scrollSpeed);
        if (next > _scrollableWidth)
            (next, _waitTimeLeft) = (0, _waitTime);
        Shift = next;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _material?.Dispose();
    }

    private void Fit(HorizontalAlignment alignment)
    {
        _measuredFor = (font, BaseCharacterSize, PixelScale);
        _textWidth = Width(_realText);
        (Shift, _waitTimeLeft) = (0, 0);
        if (NeedScrolling)
        {
            var shown = _realText + new string(' ', _spaces) + _realText;
            horizontalAlignment = HorizontalAlignment.Left;
            base.Text = shown;
            (_scrollableWidth, _waitTimeLeft) = (Width(shown) - _textWidth, _waitTime);
        }
        else
        {
            horizontalAlignment = alignment;
            base.Text = _realText;
        }

        NeedFade = NeedScrolling;
    }

    private float Width(string text) => GetTextSizeSimple(text).X * PixelScale;
}
