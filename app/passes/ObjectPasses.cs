/*
 * Answers what a list of passes asks about one sky object. Passes come from a provider picked for
 * that object at construction; altitude and visibility come from the object itself by way of the
 * navigator. AllAppearances is the root of the pass data, since VisibleAppearances only filters
 * its result through IsVisible. Members for figures, media and related events give null, empty or
 * false.
 */
using Ostrel.Markdown;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What a list of passes asks about its object. It has no texts, pictures or figures.</summary>
internal sealed class ObjectPasses(SkyObject skyObject, ISkyObjectsInfoProvider names, INavigator navigator, IObjects objects) : IObjectInfoProvider
{
    /// <summary>
    /// Bound to the constructor's object, as CurrentObject is, so another object needs a new
    /// instance.
    /// </summary>
    private readonly IAppearancesProvider _appearances = Factory.GetProvider(skyObject, navigator, objects.Sun);

    /// <summary>
    /// Nothing here raises it, so handlers are dropped at once and a subscriber isn't kept alive by
    /// it.
    /// </summary>
    public event EventsDataUpdatedEventHandler? EventsDataUpdated
    {
        add { }
        remove { }
    }

    public SkyObject CurrentObject { get; } = skyObject;
    public ISkyObjectsInfoProvider SkyObjectsInfoProvider { get; } = names;
    public string Title => SkyObjectsInfoProvider.GetTitle(CurrentObject) ?? "";
    public string Comment => CurrentObject.Comment(SkyObjectsInfoProvider, false) ?? "";
    public string TypeIcon => CurrentObject.TypeIcon();
    public string? WikiLink => null;
    public IBlock[]? Description => null;
    public IBlock[]? Hints => null;
    public SkyObject[] ConnectedObjects => CurrentObject.ConnectedObjects();
    public SkyObject[] ConnectedObjectsByMagnitude => [];
    public string[] ConnectedObjectsTitleByMagnitude => [];
    public bool HasMagnitudeGraph => false;
    public bool HasSpaceView => false;

    public double Altitude(SkyParams param) => CurrentObject.GetAltitude(param.Jd, navigator);
    public (bool Eye, bool Binoculars, bool Telescope) Visibility(SkyParams param) => CurrentObject.Visibility(objects, param, navigator);
    /// <summary>
    /// The count is unlimited, so the days alone bound the result: 30 from the given moment for a
    /// planet. BasePassesList.Init asks from local midnight, so passes already over come too, and
    /// it leaves them out itself.
    /// </summary>
    public Appearance[] AllAppearances(SkyParams fromParam) =>
        _appearances.AllAppearances(int.MaxValue, fromParam.Jd, fromParam.Jd + BasePassesList.ValidPeriodOf(CurrentObject), Zone(fromParam));
    /// <summary>
    /// Works out the full list anew on each call; BasePassesList keeps the result until object, day
    /// or elements change.
    /// </summary>
    public Appearance[] VisibleAppearances(SkyParams fromParam) => [.. AllAppearances(fromParam).Where(pass => IsVisible(pass, Zone(fromParam)))];
    public bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone) => _appearances.IsVisible(appearance, timeZone);
    public bool IsValidAppearanceExists(double jd) => true;
    public InfoFigureData? StaticFigures(SkyParams param) => null;
    public InfoFigureData? DynamicFigures(SkyParams param) => null;
    public InfoFigureData? SharingFigures(SkyParams param) => null;
    public CalendarEvent[] VisibleRelatedEvents(double from, int count) => [];
    public CalendarEvent[] RelatedEvents(double from, int count) => [];
    public void RequestMedia(MediaLoadedCompletion completion,
        NoSkyObjectMediaFoundHandler? noLocalMediaFound, NoSkyObjectMediaFoundHandler? noRemoteMediaFound)
    { }

    private static AstronomyTimeZoneInfo Zone(SkyParams param) => param.TimeZone ?? AstronomyTimeZoneInfo.Utc;
}
