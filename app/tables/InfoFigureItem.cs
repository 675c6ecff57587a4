namespace Ostrel.NoctovaPro;

/// <summary>A row of a table of facts: its name at the left, then a value for each object.</summary>
/// <remarks>Lengths are in points.</remarks>
public class InfoFigureItem : Control
{
    // Of a table of several objects: longer names take two lines, so that the values keep their room.
    private const float LargestNameShare = 0.38f;

    private SpriteText[] _valueTexts = [];
    private Template? _valueTemplate;
    private float _firstColumnWidth;

    // From the template.
    public SpriteText KeyText { get; set; } = null!;

    /// <summary>Each holds a text.</summary>
    public Template HeaderValueTextTemplate { get; set; } = null!;
    public Template ValueTextTemplate { get; set; } = null!;

    /// <summary>Before each column of values.</summary>
    public int Indent { get; set; }

    /// <summary>That of the name in one line, unless a wider one was set.</summary>
    public float FirstColumnWidth
    {
        get => _firstColumnWidth != 0 ? _firstColumnWidth : _firstColumnWidth = KeyText.GetTextSizeSimple(KeyText.Text).X;
        set => _firstColumnWidth = value;
    }

    /// <summary>What the values had to shrink to.</summary>
    public float MinFontSize
    {
        get => _valueTexts.Length == 0 ? float.MaxValue : _valueTexts.Min(text => text.RealCharacterSize);
        set
        {
            // Smaller letters stand on the line of the name.
            var lower = WholePixel(KeyText.RealCharacterSize - value);
            foreach (var text in _valueTexts)
                (text.BaseCharacterSize, text.BorderMax) = (value, text.BorderMax with { Y = KeyText.BorderMax.Y + lower });
        }
    }

    /// <summary>How far the widest value stands from the left edge of its column when it is centred.</summary>
    public float MinBorderMinXShift
    {
        get
        {
            var (width, shift) = (ColumnWidth(ParentWidth), float.MaxValue);
            foreach (var text in _valueTexts)
                shift = Math.Min(shift, Math.Max((width - text.RealTextWidth) / 2, 0));
            return shift;
        }
        set => PlaceValues(value);
    }

    /// <summary>As high as the highest of its texts.</summary>
    public float Height
    {
        get
        {
            var height = TextHeight(KeyText);
            foreach (var text in _valueTexts)
                height = Math.Max(height, TextHeight(text));
            return height;
        }
    }

    private float ParentWidth => Parent is { } table ? table.PixelSize.X / table.PixelScale : 0;

    public void SetTexts(string key, bool isHeaders, params ReadOnlySpan<string> values)
    {
        (KeyText.Text, _firstColumnWidth) = (key, 0);
        UpdateValues(isHeaders, values);
    }

    public void UpdateValues(bool isHeaders, params ReadOnlySpan<string> values)
    {
        var template = isHeaders ? HeaderValueTextTemplate : ValueTextTemplate;
        if (_valueTexts.Length != values.Length || _valueTemplate != template)
        {
            foreach (var text in _valueTexts)
                text.SceneObject.Destroy();
            _valueTemplate = template;
            _valueTexts = new SpriteText[values.Length];
            for (var i = 0; i < values.Length; i++)
                _valueTexts[i] = template.Create(SceneObject).Get<SpriteText>()!;
            SceneObject.SetLayer(SceneObject.Layer);
            UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }
        for (var i = 0; i < values.Length; i++)
            _valueTexts[i].Text = values[i];
    }

    /// <summary>Long values may take several lines.</summary>
    public void SetMultiline(bool on)
    {
        foreach (var text in _valueTexts)
            text.Multiline = on;
    }

    /// <summary>What is left of a table's width for each column of values.</summary>
    public int ColumnWidth(float parentWidth) => _valueTexts.Length == 0
        ? 0
        : (int)(parentWidth - NameWidth(parentWidth) - (Indent * (_valueTexts.Length + 1)) - KeyText.BorderMin.X) / _valueTexts.Length;

    public void SetColumnWidth()
    {
        PlaceValues(0);
        var width = ColumnWidth(ParentWidth) & ~1;
        foreach (var text in _valueTexts)
        {
            (text.Anchor, text.HorizontalAlignment) = ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], HorizontalAlignment.Left);
            text.DesignSize = text.DesignSize with { X = width };
            text.SetExpectedWidth(width);
        }
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    public float TextHeight(SpriteText text) => WholePixel(MathF.Ceiling(text.BorderMin.Y + text.BorderMax.Y + text.DesignSize.Y));

    public float GetHeight(float parentWidth)
    {
        KeyText.SetExpectedWidth(_valueTexts is [var value] ? NameWidth(parentWidth, value) : MathF.Ceiling(NameWidth(parentWidth)));
        foreach (var text in _valueTexts)
            text.SetExpectedWidth(_valueTexts.Length == 1 ? (parentWidth * 0.5f) - text.BorderMin.X - text.BorderMax.X : ColumnWidth(parentWidth));
        DesignSize = DesignSize with { Y = Height };
        return DesignSize.Y;
    }

    /// <summary>Half of the row, and of the other half what the value leaves.</summary>
    private float NameWidth(float parentWidth, SpriteText value)
    {
        var half = (parentWidth * 0.5f) - KeyText.BorderMin.X;
        return FirstColumnWidth <= half
            ? half
            : Math.Max(half, (2 * half) - (2 * Indent) - value.GetTextWidth(value.Text));
    }

    private float NameWidth(float parentWidth) =>
        parentWidth > 0 ? Math.Min(FirstColumnWidth, parentWidth * LargestNameShare) : FirstColumnWidth;

    private void PlaceValues(float shift)
    {
        var (name, width) = (NameWidth(ParentWidth), ColumnWidth(ParentWidth));
        for (var i = 0; i < _valueTexts.Length; i++)
            _valueTexts[i].BorderMin = _valueTexts[i]
                .BorderMin with
            { X = Left(KeyText.BorderMin.X + name + (i * width) + (Indent * (i + 1)) + shift) };
    }

    /// <summary>Stands on an odd half, so that texts of even widths have sharp edges.</summary>
    internal static float Left(float place) => place % 2 == 0 ? place : place - 1;
}
