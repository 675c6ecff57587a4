using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A table of facts in a card's list, with or without a title.</summary>
public sealed class InfoFigureDataListItem : Control
{
    // From the template.
    public SpriteText? Title { get; set; }
    public InfoFigureDataControl Figure { get; set; } = null!;

    /// <summary>Points above a table that has no title.</summary>
    public int OffsetInsteadOfTitle { get; set; }

    /// <summary>Whose figures are shown.</summary>
    public SkyObject[] Objects { get; private set; } = [];

    public void Init(InfoFigureData? data, string title, SkyObject[] objs)
    {
        Objects = objs;
        SetTitle(title);
        Figure.Init(data ?? new([]));
    }

    /// <summary>A column for each object.</summary>
    public void Init(FigureData[] data, string title, SkyObject[] objs)
    {
        Objects = objs;
        SetTitle(title);
        Figure.Init(data);
    }

    public void SetTitle(string text)
    {
        Title?.Text = text;
        if (text.Length == 0)
            Figure.BorderMax = Figure.BorderMax with { Y = OffsetInsteadOfTitle };
    }

    /// <returns>Whether it may need another height now.</returns>
    public bool UpdateFigures(InfoFigureData? data) => Figure.UpdateFigures(data ?? new([]));
    /// <inheritdoc cref="UpdateFigures(InfoFigureData?)"/>
    public bool UpdateFigures(FigureData[] data) => Figure.UpdateFigures(data);
    public float GetHeight(float parentWidth) => Figure.GetHeight(parentWidth) + Figure.BorderMax.Y;
}
