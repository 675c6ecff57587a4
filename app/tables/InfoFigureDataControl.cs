using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Facts as a table: names at the left, a column of values for each object.</summary>
/// <remarks>Columns of several objects line up: all rows share the width of the names, the size of the letters and the shift that centres them.</remarks>
public class InfoFigureDataControl : Control
{
    private const string Bright = "InfoFigureBrightBackground";
    private const string Dark = "InfoFigureDarkBackground";

    private InfoFigureItem[] _figures = [];
    private string[] _keys = [];
    private Vector2 _prevSize;
    private bool _hasColumns;
    private bool _needLayout;

    // From the template. Points above the first row and below the last.
    public float MinInset { get; set; }
    public float MaxInset { get; set; }
    public Template InfoFigureItemTemplate { get; set; } = null!;
    public Template BackgroundTemplate { get; set; } = null!;
    public Template TopBackgoundTemplate { get; set; } = null!;
    public Template BottomBackgroundTemplate { get; set; } = null!;
    public Template OneItemBackgroundTemplate { get; set; } = null!;

    /// <summary>One object: long values may take several lines.</summary>
    public void Init(InfoFigureData data)
    {
        _hasColumns = false;
        _keys = [.. data.Keys];
        InstantiateFigures(_keys.Length);
        for (var i = 0; i < _figures.Length; i++)
        {
            _figures[i].SetTexts(GetLocalizedKey(_keys[i], shortTag: false), false, ReplaceValue(data, i));
            _figures[i].SetMultiline(true);
        }
    }

    /// <summary>Several objects under their names. The first one says which rows there are.</summary>
    public void Init(FigureData[] data)
    {
        _hasColumns = true;
        _keys = data is [var first, ..] ? [.. first.Keys] : [];
        InstantiateFigures(_keys.Length + 1);
        var widest = 0f;
        for (var i = 1; i < _figures.Length; i++)
        {
            _figures[i].SetTexts(GetLocalizedKey(_keys[i - 1], shortTag: true), false, Values(data, _keys[i - 1]));
            _figures[i].SetMultiline(false);
            widest = Math.Max(widest, _figures[i].FirstColumnWidth);
        }
        _figures[0].SetTexts("", true, Array.ConvertAll(data, column => column.ValuesHeader));
        foreach (var row in _figures)
            row.FirstColumnWidth = widest;
        _needLayout = true;
    }

    /// <summary>New values. Other names make the rows anew.</summary>
    /// <returns>Whether it may need another height now.</returns>
    public bool UpdateFigures(InfoFigureData data)
    {
        if (_hasColumns || !data.Keys.AsSpan().SequenceEqual(_keys))
        {
            Init(data);
            return true;
        }
        for (var i = 0; i < _figures.Length; i++)
            _figures[i].UpdateValues(false, ReplaceValue(data, i));
        return false;
    }

    /// <inheritdoc cref="UpdateFigures(InfoFigureData)"/>
    public bool UpdateFigures(FigureData[] data)
    {
        if (!_hasColumns || data is not [var first, ..] || !first.Keys.AsSpan().SequenceEqual(_keys))
        {
            Init(data);
            return true;
        }
        for (var i = 1; i < _figures.Length; i++)
            _figures[i].UpdateValues(false, Values(data, _keys[i - 1]));
        return false;
    }

    /// <summary>Keeps the rows when there are as many.</summary>
    public void InstantiateFigures(int length)
    {
        if (length == _figures.Length)
            return;
        foreach (var row in _figures)
            row.SceneObject.Destroy();
        _figures = new InfoFigureItem[length];
        for (var i = 0; i < length; i++)
        {
            _figures[i] = InfoFigureItemTemplate.Create(SceneObject).Get<InfoFigureItem>()!;
            AddBackground(_figures[i], i);
            _figures[i].SceneObject.SetLayer(SceneObject.Layer);
            UIUtils.ChangeStyleRecursively(_figures[i].SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }
    }

    /// <param name="shortTag">For narrow columns.</param>
    public string GetLocalizedKey(string key, bool shortTag) =>
        Localization.Localize(InfoFigureData.KeyTag(shortTag && key == "VISUAL_MAGNITUDE" ? "VISUAL_MAGNITUDE_SHORT" : key), "infotags");

    /// <summary>Satellites stand in one line.</summary>
    public string ReplaceValue(InfoFigureData data, int i) =>
        data.Keys[i] == "SATELLITES" ? data.Values[i].ReplaceLineEndings(FormatUtils.ListSeparator) : data.Values[i];

    /// <summary>Lays the rows out below each other and says how much room they take.</summary>
    public float GetHeight(float parentWidth)
    {
        var offset = MinInset;
        foreach (var row in _figures)
        {
            row.BorderMax = row.BorderMax with { Y = offset };
            offset += row.GetHeight(parentWidth - BorderMin.X - BorderMax.X);
        }
        DesignSize = DesignSize with { Y = offset + MaxInset };
        return DesignSize.Y;
    }

    public override void OnLayout()
    {
        if (!_hasColumns || (!_needLayout && (PixelSize - _prevSize).LengthSquared() < 1e-10f))
            return;
        (_needLayout, _prevSize) = (false, PixelSize);
        var (font, shift) = (float.MaxValue, PixelSize.X / PixelScale);
        foreach (var row in _figures)
        {
            row.SetColumnWidth();
            row.Layout(this);
            (font, shift) = (Math.Min(font, row.MinFontSize), Math.Min(shift, row.MinBorderMinXShift));
        }
        for (var i = 0; i < _figures.Length; i++)
        {
            if (i > 0)
                _figures[i].MinFontSize = font;
            _figures[i].MinBorderMinXShift = shift;
        }
    }

    // An object without the fact has an empty cell.
    private static string[] Values(FigureData[] data, string key) => Array.ConvertAll(data, column =>
        Array.IndexOf(column.Keys, key) is >= 0 and var at && at < column.Values.Length ? column.Values[at] ?? "" : "");

    private void AddBackground(InfoFigureItem row, int index)
    {
        var (isFirst, isLast) = (index == 0, index == _figures.Length - 1);
        var template = (isFirst, isLast) switch
        {
            (true, true) => OneItemBackgroundTemplate,
            (true, _) => TopBackgoundTemplate,
            (_, true) => BottomBackgroundTemplate,
            _ => BackgroundTemplate
        };
        if (template.Create(row.SceneObject).Get<Colored>() is not { } ground)
            return;

        // Drawn before the texts.
        ground.SceneObject.Index = 0;
        ground.ColorTag = index % 2 == 0 ? Bright : Dark;
        ground.BorderMax = ground.BorderMax with { Y = isFirst ? -MinInset : 0 };
        ground.BorderMin = ground.BorderMin with { Y = isLast ? -MaxInset : 0 };
    }
}
