namespace Ostrel.Sky.SkyCalculator;

/// <summary>Objects of its owner's own, made when they are asked for: a worker may move them through time without disturbing the sky that is shown.</summary>
/// <remarks>Belongs to one thread.</remarks>
public sealed class SkyObjectCache
{
    public SkyObject? Get(CalendarEventObject? eventObject) => eventObject == null ? null : Get((eventObject.Type, eventObject.Number));

    /// <summary>Null for what no catalogue has.</summary>
    public SkyObject? Get((SkyObjectType Type, int Id) key) => null;

    public void FetchPlanetObjects() { }
    public void FetchConstellations() { }
    public void FetchMainStars() { }

    /// <summary>A new one each time.</summary>
    public SkyObject? Create((SkyObjectType Type, int Id) key) => null;
    public void Clear() { }

    public static List<TObject>? Convert<TRecord, TObject>(List<TRecord>? records, Func<TRecord, TObject>? converter) =>
        records == null || converter == null ? null : records.ConvertAll(it => converter(it));
}
