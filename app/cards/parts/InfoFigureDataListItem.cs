using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A table of facts in a card's list, with or without a title.</summary>
public sealed class InfoFigureDataListItem : Control
{
    // From the template.
    public SpriteText? _title { get; set; }
    public InfoFigureDataControl _figure { get; set; } = null!;

    /// <summary>Points above a table that has no title.</summary>
    public int _offsetInsteadOfTitle { get; set; }

    /// <summary>Whose figures are shown.</summary>
    public SkyObject[] Objects { get; private set; } = [];

    public void Init(InfoFigureData? data, string title, SkyObject[] objs)
    {
        Objects = objs;
        SetTitle(title);
        _figure.Init(data ?? new([]));
    }

    /// <summary>A column for each object.</summary>
    public void Init(FigureData[] data, string title, SkyObject[] objs)
    {
        Objects = objs;
        SetTitle(title);
        _figure.Init(data);
    }

    public void SetTitle(string text)
    {
        _title?.Text = text;
        if (text.Length == 0)
            _figure.BorderMax = _figure.BorderMax with { Y = _offsetInsteadOfTitle };
    }

    /// <returns>Whether it may need another height now.</returns>
    public bool UpdateFigures(InfoFigureData? data) => _figure.UpdateFigures(data ?? new([]));
    /// <inheritdoc cref="UpdateFigures(InfoFigureData?)"/>
    public bool UpdateFigures(FigureData[] data) => _figure.UpdateFigures(data);
    public float GetHeight(float parentWidth) => _figure.GetHeight(parentWidth) + _figure.BorderMax.Y;
}
