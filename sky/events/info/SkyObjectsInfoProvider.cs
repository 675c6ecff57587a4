using System.Globalization;

namespace Ostrel.Sky;

/// <summary>Answers from the catalogue and the string tables. What is known of an object is kept until its record or the language changes.</summary>
/// <remarks>One question at a time, from any thread. Lock order: this one, then the catalogue's.</remarks>
public partial class SkyObjectsInfoProvider : ISkyObjectsInfoProvider
{
    private readonly SkyObjectsDataProvider _objectsDataProvider;
    private readonly Dictionary<SkyObjectType, Dictionary<int, IInfoObject>> _typeToIdToInfoObj = [];
    private string? _language;

    public SkyObjectsInfoProvider()
    {
        _objectsDataProvider = ServiceInitializer.Instance<SkyObjectsDataProvider>() ?? new SkyObjectsDataProvider();
        _objectsDataProvider.ObjectsUpdated += SkyObjectsDataProvider_ObjectsUpdated;
    }

    public Lock SyncRoot { get; } = new();

    public IReadOnlyList<string>? GetTags((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.Tags;
    }

    public string? GetMainTag((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.MainTag;
    }

    public string? GetGalleryTag((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.GalleryTag;
    }

    public string? GetAnalyticsTag((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.AnalyticsTag;
    }

    public string? GetName((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.Name;
    }

    public string? GetTitle((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.Title;
    }

    public string? GetShortTitle((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.ShortTitle;
    }

    public string? GetComment((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.Comment;
    }

    public string? GetEnglishTitle((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.EnglishTitle;
    }

    public IReadOnlyList<string>? GetAlternativeNames((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.AlternativeNames;
    }

    public IReadOnlyList<string>? GetSpecialNames((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.SpecialNames;
    }

    public IReadOnlyList<string>? GetLocalizedTypes((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.LocalizedTypes;
    }

    public IReadOnlyList<string>? GetEnglishTypes((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.EnglishTypes;
    }

    public string? GetFiguresKind((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.GetFiguresKind();
    }

    public string? GetInfographicsKind((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.GetInfographicsKind();
    }

    public string[]? GetFactsIdentifiers((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.GetFactsIdentifiers();
    }

    public bool GetAtlasAvailability((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.AtlasAvailability == true;
    }

    public string? GetValueForKey((SkyObjectType Type, int Id) key, string figureKey,
        AstroDate date, SkyObject? thisSkyObject, SkyObject? sun, INavigator? navigator)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.GetValueForKey(figureKey, date, thisSkyObject!, sun!, navigator!);
    }

    public string? GetCatalogName((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return (GetInfoObject(key) as ICatalogued)?.CatalogName;
    }

    public string[]? GetCatalogNames((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return (GetInfoObject(key) as ICatalogued)?.CatalogNames;
    }

    public string? GetOtherCatalog((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return (GetInfoObject(key) as ICatalogued)?.OtherCatalog;
    }

    public IReadOnlyList<string>? GetCatalogShortNames(SkyObjectType type) => type switch
    {
        SkyObjectType.Star => InfoStar.CatalogShortNames,
        SkyObjectType.DeepSpace => InfoDeepSpaceObject.CatalogShortNames,
        _ => null,
    };

    public DeepSpaceObject.GlobalType? GetGlobalDeepSpaceObjectType(int id)
    {
        lock (SyncRoot)
            return (GetInfoObject((SkyObjectType.DeepSpace, id)) as InfoDeepSpaceObject)?.GlobalObjectType;
    }

    public bool GetIsMoon((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return (GetInfoObject(key) as InfoSolarObject)?.IsMoon == true;
    }

    public string? GetFullName((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return (GetInfoObject(key) as InfoSatellite)?.FullName;
    }

    private protected virtual IInfoObject? CreateInfoObject((SkyObjectType Type, int Id) key) => key.Type switch
    {
        SkyObjectType.Star => Record<Data.Star>(key) is { } star ? new InfoStar(star, _objectsDataProvider, this) : null,
        SkyObjectType.Constellation => Record<Data.Constellation>(key) is { } constellation ? new InfoConstellation(constellation) : null,
        SkyObjectType.DeepSpace => Record<Data.DeepSpace>(key) is { } deepSpace ? new InfoDeepSpaceObject(deepSpace, this) : null,
        SkyObjectType.MeteorShower => Record<Data.MeteorShower>(key) is { } shower ? new InfoMeteor(shower, _objectsDataProvider) : null,
        SkyObjectType.Planet => Record<Data.Planet>(key) is { } planet ? new InfoPlanet(planet) : null,
        SkyObjectType.Satellite => (Record<Data.Satellite>(key) ?? FromList(key.Id)) is { } satellite ? new InfoSatellite(satellite) : null,
        SkyObjectType.Asteroid => Record<Data.Asteroid>(key) is { } asteroid ? new InfoAsteroid(asteroid) : null,
        SkyObjectType.Dwarf => Record<Data.Dwarf>(key) is { } dwarf ? new InfoDwarf(dwarf) : null,
        SkyObjectType.Comet => Record<Data.Comet>(key) is { } comet ? new InfoComet(comet) : null,
        SkyObjectType.SatelliteGroup => Record<Data.SatelliteGroup>(key) is { } group ? new InfoSatelliteGroup(group) : null,
        _ => null,
    };

    /// <summary>A list of elements may have satellites that the catalogue doesn't know.</summary>
    private static Data.Satellite? FromList(int id) => ServiceInitializer.Instance<IObjects>()?.SatellitesLoader?.RawData(id) is { } its ? new()
    {
        Id = its.Id,
        Name = its.Name,
        NoradId = its.NoradId.ToString(CultureInfo.InvariantCulture),
        CosparId = its.CospardID,
        Tle = new() { Line1 = its.Tle1, Line2 = its.Tle2 },
    } : null;

    private T? Record<T>((SkyObjectType, int) key) where T : Data.SkyObject => _objectsDataProvider.Get<T>(key);

    private IInfoObject? GetInfoObject((SkyObjectType Type, int Id) key)
    {
        // The texts are those of one language.
        var language = Localization.ActiveLanguage;
        if (_language != language)
        {
            _typeToIdToInfoObj.Clear();
            _deepSpaceTypes.Clear();
            _language = language;
        }
        var map = GetMap(key.Type);
        if (!map.TryGetValue(key.Id, out var info) && (info = CreateInfoObject(key)) != null)
        {
            info.TextTagsOf = TextTagsOf;
            map.Add(key.Id, info);
        }
        return info;
    }

    private Dictionary<int, IInfoObject> GetMap(SkyObjectType type)
    {
        if (!_typeToIdToInfoObj.TryGetValue(type, out var map))
            _typeToIdToInfoObj.Add(type, map = []);
        return map;
    }

    // Called with the catalogue's lock held, on any thread: to wait here for our own lock could stop both for ever.
    private void SkyObjectsDataProvider_ObjectsUpdated(object sender, IReadOnlyList<Data.SkyObject?>? records)
    {
        if (records != null)
            Dispatcher.Add(() => Forget(records));
    }

    private void Forget(IReadOnlyList<Data.SkyObject?> records)
    {
        lock (SyncRoot)
            foreach (var record in records)
                if (record != null)
                {
                    GetMap(record.Type).Remove(record.Id);
                    if (Array.IndexOf(_nameOwners, record.Type) is >= 0 and var owner)
                        _ownedNames[owner] = null;
                }
    }
}
