namespace Ostrel.Sky;

/// <summary>What a star without a name of its own is called: its letter or number in the constellation, or else its number in a catalogue.</summary>
internal sealed class StarTitles(SkyObjectsDataProvider provider)
{
    private const string Names = "name", Genitive = "%{RT_GENITIVE}";

    private readonly Lazy<ConstellationBoundaryCollection> _borders = new(() =>
    {
        var borders = new ConstellationBoundaryCollection();
        borders.Prepare(needPaths: false, needConstellationFromPoint: true);
        return borders;
    });

    public string? Of(Data.Star star)
    {
        if (star.Name is not { Length: > 0 } letter || Constellation(star)?.Name is not { Length: > 0 } constellation)
            return CatalogName(star);
        var (template, place) = char.IsAsciiDigit(letter[0]) ? ("STAR_BAYER_NAME_NUMBER_TEMPLATE", "%{RT_NUMBER}") : ("STAR_BAYER_NAME_LATTER_TEMPLATE", "%{RT_GREEK}");
        return Localization.Localize(template, Names)
            .Replace(Genitive, Localization.Localize($"name_{constellation}_star", Names), StringComparison.Ordinal)
            .Replace(place, letter, StringComparison.Ordinal);
    }

    /// <summary>One of the 88: no letter counts in other figures. Only the corners of figures know theirs.</summary>
    private Data.Constellation? Constellation(Data.Star star)
    {
        foreach (var id in star.ConstellationIds ?? provider.GetConstellationIds(star.Id))
            if (Record(id) is { ConstellationType: ConstellationType.Regular } record)
                return record;
        return _borders.Value.CalcConstellationFromPoint(new((float)star.Ra, (float)star.Dec)) is { } around ? Record(around) : null;

        Data.Constellation? Record(int id) => provider.Get<Data.Constellation>((SkyObjectType.Constellation, id));
    }

    private static string? CatalogName(Data.Star star)
    {
        foreach (var (catalog, number) in (ReadOnlySpan<(string, string?)>)[("HIP", star.Hip), ("HR", star.Hr), ("HD", star.Hd), ("TYC", star.Tycho2), ("GCNS", star.Gaia)])
            if (!string.IsNullOrEmpty(number) && number != "0")
                return $"{catalog} {number}";
        return star.Name;
    }
}
