using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Tests;

/// <summary>Judges whether a row is what somebody wanted, in a notation that is the same for all languages: "obj:Jupiter", "event:FullMoon 2027-03".</summary>
internal sealed class AskedSky(NxProSearchProvider provider)
{
    private const int DaysOfYear = 366;

    private static readonly Dictionary<string, Func<CalendarEventType, bool>> _events = new()
    {
        ["Any"] = static _ => true,
        ["Eclipse"] = static type => type.IsEclipse(),
        ["SolarEclipse"] = static type => type.IsSolarEclipse(),
        ["LunarEclipse"] = static type => type.IsLunarEclipse(),
        ["FirstQuarter"] = static type => type == CalendarEventType.FirstQuarterMoon,
        ["LastQuarter"] = static type => type == CalendarEventType.LastQuarterMoon,
        ["MoonPhase"] = static type => type.IsMoonPhase(),
        ["Season"] = static type => type is CalendarEventType.Equinox or CalendarEventType.Solstice,
        ["Conjunction"] = static type => type is CalendarEventType.Conjunction or CalendarEventType.CloseApproach or CalendarEventType.MoonCloseToPlanet,
        ["MeteorPeak"] = static type => type == CalendarEventType.MeteorShowerPeak,
        ["Perigee"] = static type => type == CalendarEventType.MoonAtPerigee,
        ["Apogee"] = static type => type == CalendarEventType.MoonAtApogee,
    };

    // In which month a season begins in the north.
    private static readonly Dictionary<string, (CalendarEventType Type, int Month)> _seasons = new()
    {
        ["SpringEquinox"] = (CalendarEventType.Equinox, 3),
        ["AutumnEquinox"] = (CalendarEventType.Equinox, 9),
        ["SummerSolstice"] = (CalendarEventType.Solstice, 6),
        ["WinterSolstice"] = (CalendarEventType.Solstice, 12),
    };

    private static readonly string[] _zodiac = ["Ari", "Tau", "Gem", "Cnc", "Leo", "Vir", "Lib", "Sco", "Sgr", "Cap", "Aqr", "Psc"];

    // What people have heard of who know a few of them.
    private static readonly string[] _doubleStars =
        ["Albireo", "Mizar", "Alcor", "Almach", "Castor", "Rigil Kentaurus", "Toliman", "Acrux", "Cor Caroli", "Izar", "Rasalgethi", "Sirius", "Algieba"];

    private readonly ISkyObjectsInfoProvider _names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
    private readonly List<CalendarEvent> _calendar = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents();

    /// <summary>Whether a row fits one of the alternatives, which a stroke parts.</summary>
    public bool IsAnswer(SearchItem row, string expected) => expected.Split('|').Any(one => Fits(row, one.Trim()));

    /// <summary>Whether the program knows any such thing at all.</summary>
    public bool IsKnown(string expected) => expected.Split('|').Any(one => !one.StartsWith("obj:", StringComparison.Ordinal)
        || SearchEngine.Instance.Items.Any(item => item is ObjectSearchItem its && IsCalled(its.SkyObject, one[4..])));

    public static string Day(double jd)
    {
        var date = new AstroDate(jd, AstronomyTimeZoneInfo.Utc);
        return string.Create(CultureInfo.InvariantCulture, $"{date.Year}-{date.Month:00}-{date.Day:00}");
    }

    private bool Fits(SearchItem row, string expected)
    {
        var (kind, what) = (expected[..expected.IndexOf(':', StringComparison.Ordinal)], expected[(expected.IndexOf(':', StringComparison.Ordinal) + 1)..]);
        var one = (row as ObjectSearchItem)?.SkyObject;
        return kind switch
        {
            "obj" => one != null && IsCalled(one, what),
            "con" => one is Constellation && _names.GetMainTag(one) == what,
            "shower" => one is Meteor ? IsCalled(one, what) : row is EventSearchItem { CalendarEvent: var e }
                && e.Type is CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak && IsAbout(e, [what]) && IsNext(e, [e.Type], [what]),
            "group" => one != null && IsOfGroup(one, what),
            "event" => row is EventSearchItem its && IsAsked(its.CalendarEvent, what.Split(' ')),
            _ => throw new ArgumentException(expected),
        };
    }

    private bool IsCalled(SkyObject one, string name)
    {
        var wanted = Bare(name);
        return ((IEnumerable<string?>)[_names.GetEnglishTitle(one), _names.GetMainTag(one), _names.GetName(one), _names.GetShortTitle(one),
            .. _names.GetAlternativeNames(one) ?? [], .. _names.GetCatalogNames(one) ?? [], .. _names.GetSpecialNames(one) ?? [],
            .. Localization.Localize("object_" + _names.GetMainTag(one), "search", Localization.DefaultLanguage).Split(',')])
            .Any(its => its != null && Bare(its) == wanted);

        static string Bare(string text) => PlainWords.Of(text).Replace(" ", "", StringComparison.Ordinal);
    }

    private bool IsOfGroup(SkyObject one, string group)
    {
        var type = (one as DeepSpaceObject)?.DeepSpaceType;
        return group switch
        {
            "planets" => one is PlanetSolarObject { IsMoon: false } && one.Id is >= 1 and <= 8,
            "dwarf planets" => one.Type == SkyObjectType.Dwarf || IsCalled(one, "Pluto"),
            "asteroids" => one.Type == SkyObjectType.Asteroid || IsCalled(one, "Ceres"),
            "comets" => one.Type == SkyObjectType.Comet,
            "stars" => one is Star { Magnitude: < 2.5f },
            "double stars" => one is Star && _doubleStars.Any(name => IsCalled(one, name)),
            "constellations" => one is Constellation { IsRegular: true },
            "zodiac" => one is Constellation && Array.IndexOf(_zodiac, _names.GetMainTag(one)) >= 0,
            "galaxies" => one is DeepSpaceObject { GlobalObjectType: DeepSpaceObject.GlobalType.Galaxy } && IsGreat(one),
            "nebulae" => IsGreat(one) && (((DeepSpaceObject)one).GlobalObjectType == DeepSpaceObject.GlobalType.Nebula
                || type is DeepSpaceType.SupernovaRemnant or DeepSpaceType.ClusterAssociatedWithNebulosity),
            "planetary nebulae" => type == DeepSpaceType.PlanetaryNebula && IsGreat(one),
            "clusters" => IsGreat(one) && (IsOpenCluster(type) || type == DeepSpaceType.GlobularStarCluster),
            "open clusters" => IsGreat(one) && IsOpenCluster(type),
            "globular clusters" => type == DeepSpaceType.GlobularStarCluster && IsGreat(one),
            "satellites" or "spacecraft" => one.Type is SkyObjectType.Satellite or SkyObjectType.SatelliteGroup or SkyObjectType.Mission
                && ((string[])["ISS", "HST", "Tiangong", "Hubble"]).Any(name => IsCalled(one, name)),
            "meteor showers" => one is Meteor { Zhr: >= 15 },
            "moons" => one is PlanetSolarObject { IsMoon: true },
            _ when group.StartsWith("moons of ", StringComparison.Ordinal) => one is PlanetSolarObject { IsMoon: true } moon
                && moon.Parent(provider.SkyParamsProvider.Now.Jd) is { } planet && IsCalled(planet, group[9..].Replace("Pluto", planet.Name ?? "")),
            _ => throw new ArgumentException(group),
        };

        static bool IsGreat(SkyObject one) => one is DeepSpaceObject it && (it.Catalogs.M != null || it.Catalogs.C != null || it.Magnitude < 6);
        static bool IsOpenCluster(DeepSpaceType? type) =>
            type is DeepSpaceType.OpenStarCluster or DeepSpaceType.ClusterAssociatedWithNebulosity or DeepSpaceType.StarCluster;
    }

    /// <param name="e">The first row.</param>
    /// <param name="words">"FullMoon", "2027-03", or "Opposition", "of", "Mars"; two names are joined by a plus.</param>
    private bool IsAsked(CalendarEvent e, string[] words)
    {
        string[] objects = words.Length > 2 && words[1] == "of" ? string.Join(' ', words[2..].Where(word => !char.IsDigit(word[0]))).Split('+') : [];
        var date = char.IsDigit(words[^1][0]) ? words[^1] : "";
        Func<CalendarEvent, bool> isOfKind = _seasons.TryGetValue(words[0], out var season)
            ? it => it.Type == season.Type && Day(it.StartDate)[5..7] == season.Month.ToString("00", CultureInfo.InvariantCulture)
            : _events.TryGetValue(words[0], out var has) ? it => has(it.Type) : it => it.Type == Enum.Parse<CalendarEventType>(words[0]);
        if (!isOfKind(e) || !IsAbout(e, objects))
            return false;
        if (date.Length > 0)
            return Day(e.StartDate).StartsWith(date, StringComparison.Ordinal) || Day(e.EndDate).StartsWith(date, StringComparison.Ordinal)
                || (string.CompareOrdinal(Day(e.StartDate), date) < 0 && string.CompareOrdinal(Day(e.EndDate), date) > 0);

        // One of today may be over at the place.
        var now = provider.SkyParamsProvider.Now.Jd;
        return e.EndDate > now && e.StartDate < 1 + _calendar.Where(it => it.StartDate > now + 1 && isOfKind(it) && IsAbout(it, objects))
            .Select(static it => it.StartDate).DefaultIfEmpty(double.PositiveInfinity).Min();
    }

    private bool IsNext(CalendarEvent e, CalendarEventType[] types, string[] objects) => e.StartDate
        <= _calendar.Where(it => it.EndDate > provider.SkyParamsProvider.Now.Jd && types.Contains(it.Type) && IsAbout(it, objects))
            .Select(it => it.StartDate).DefaultIfEmpty(double.PositiveInfinity).Min() + DaysOfYear;

    private bool IsAbout(CalendarEvent e, string[] objects) => objects.All(name =>
        e.Objects?.Any(part => part.GetSkyObject(provider.Objects) is { } one && IsCalled(one, name)) == true);
}
