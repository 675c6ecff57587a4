using System.Numerics;

namespace Ostrel;

/// <summary>Shows a text inside its rectangle: wrapped if it may, smaller if it must, and cut with "..." at last.</summary>
/// <remarks>Sizes are in points. "%%KEY%%" and "%%KEY*table%%" are translated when the control comes alive.</remarks>
public partial class SpriteText : Colored
{
    private string _text = "";
    private float _characterSize = 1;
    private float _realCharacterSize = 1;
    private float _expectedWidth;
    private float _expectedHeight;
    private bool _needsLayout = true;
    private Vector2 _laidOutSize;
    private float _laidOutScale;
    private HrefAnalyzer? _analyzer;
    private Control? _parent;

    public event Action<SpriteText, OpenHrefEventsArg>? OpenHref;
    public event Action<SpriteText, OpenHrefEventsArg>? PressHref;
    public event Action<SpriteText, OpenHrefEventsArg>? DownHref;
    public event Action<SpriteText, OpenHrefEventsArg>? UpHref;

    /// <summary>After the drawn text has changed.</summary>
    public Action? OnUpdateMesh { get; set; }

    public SpriteFontDefinition? Font { get; set => Change(ref field, value); }

    /// <summary>Key of the style sheet for the size; empty for none.</summary>
    public string CharacterSizeTag { get; set; } = "";

    /// <summary>It may shrink to this size before it is cut; 0 keeps its size.</summary>
    public float MinCharacterSize { get; set => Change(ref field, value); }
    public float LineSpacing { get; set => Change(ref field, value); } = 1;
    public HorizontalAlignment HorizontalAlignment { get; set => Change(ref field, value); }
    public bool Multiline { get; set => Change(ref field, value); }

    /// <summary>Lines that don't fit the height are cut; else the control grows with its text.</summary>
    public bool HasVerticalLimit { get; set => Change(ref field, value); } = true;

    /// <summary>The height follows the text even with a limit.</summary>
    public bool ShouldResizeToFit { get; set => Change(ref field, value); }

    /// <summary>One line as it is, whose size the control takes.</summary>
    public bool IsSimple { get; set => Change(ref field, value); }
    public TruncateMode TruncateMode { get; set => Change(ref field, value); }
    public bool RichText { get; set => Change(ref field, value); }

    /// <summary>Spaces for one tab.</summary>
    public int TabSize { get; set => Change(ref field, value); } = 4;

    public virtual string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value ?? "";
            ResetSize();
            _needsLayout = true;
            if (TruncateMode != TruncateMode.Truncate || IsSimple)
                LayoutText();
        }
    }

    /// <summary>The size for which the text was laid out, in pixels. The control's own follows in the same layout.</summary>
    internal Vector2 LaidOutSize => _laidOutSize;

    /// <summary>Those whose size it shares.</summary>
    internal TextRow? Row { get; set; }

    /// <summary>What is drawn.</summary>
    public string DisplayString { get; private set; } = "";

    public virtual float BaseCharacterSize
    {
        get => _characterSize;
        set
        {
            _characterSize = value;
            if (value < MinCharacterSize || value == _realCharacterSize)
                return;
            (_realCharacterSize, _needsLayout) = (value, true);
        }
    }

    /// <summary>The size in use; a new text or room starts from the base size again.</summary>
    public float RealCharacterSize
    {
        get => _realCharacterSize;
        set
        {
            if (value < MinCharacterSize || value == _realCharacterSize)
                return;
            (_realCharacterSize, _needsLayout) = (value, true);
        }
    }

    public float RealTextWidth
    {
        get
        {
            LayoutText();
            return field;
        }
        private set;
    }

    public float RealTextHeight { get; private set; }

    /// <summary>Lays it out for a width that isn't the control's own.</summary>
    public void SetExpectedWidth(float width)
    {
        width = WholePixel(width);
        if (width == _expectedWidth && !_needsLayout)
            return;
        (_expectedWidth, _needsLayout) = (width, true);
        ResetSize();
        LayoutText();
    }

    public void SetExpectedWidthAndHeight(float width, float height)
    {
        if (_expectedHeight != height)
            (_expectedHeight, _needsLayout) = (height, true);
        SetExpectedWidth(width);
    }

    /// <summary>The size of a text in this control's looks, wrapped at a width unless that is 0.</summary>
    public Vector2 GetTextSizeSimple(string str, float fixedWidth = 0)
    {
        if (Font?.Font is not { } used)
            return Vector2.Zero;
        var layout = TextLayout.Of(str, StyleOf(used, fixedWidth != 0), fixedWidth * PixelScale);
        return new Vector2(layout.Size.X, layout.Size.Y * LineSpacing) / PixelScale;
    }

    public float GetTextWidth(string str) => str == _text && !_needsLayout ? RealTextWidth : GetTextSizeSimple(str).X;

    public override void Layout(Control? parent)
    {
        _parent = parent;
        if (FinalAlpha != 0 || Alpha != 0)
            LayoutText();
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        if ((_laidOutSize - PixelSize).LengthSquared() > 1e-4f || _laidOutScale != PixelScale)
        {
            if (!IsSimple)
                ResetSize();
            _needsLayout = true;
            LayoutText();
        }
        UpdateColor();
    }

    public override void ColorizeByTag(Func<string, Color> colorByKey)
    {
        base.ColorizeByTag(colorByKey);
        if (Analyzer is not { Hrefs.Count: > 0 } links)
            return;
        links.ColorizeAllHrefs();
        UpdateMesh();
    }

    public virtual void HrefClicked(OpenHrefEventsArg args) => OpenHref?.Invoke(this, args);
    public virtual void HrefPressed(OpenHrefEventsArg args) => PressHref?.Invoke(this, args);
    public virtual void HrefDowned(OpenHrefEventsArg args) => DownHref?.Invoke(this, args);
    public virtual void HrefUpped(OpenHrefEventsArg args) => UpHref?.Invoke(this, args);

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
        LayoutText();
    }

    private HrefAnalyzer? Analyzer => _analyzer ??= SceneObject.Get<HrefAnalyzer>();

    private void ResetSize()
    {
        if (_characterSize >= MinCharacterSize)
            _realCharacterSize = _characterSize;
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _needsLayout = true;
    }
}
