using System.Collections.Concurrent;

namespace Ostrel.Sky;

/// <summary>The one catalogue of the program.</summary>
public static class SkyObjectsDB
{
    // In the order in which a new registry asks for them.
    private static readonly SkyObjectType[] _firstTypes =
    [
        SkyObjectType.Constellation, SkyObjectType.DeepSpace, SkyObjectType.MeteorShower, SkyObjectType.Star, SkyObjectType.Planet,
        SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet, SkyObjectType.Satellite, SkyObjectType.SatelliteGroup,
    ];

    private static readonly SharedDatabase<ISkyObjectsDB> _shared = new(() => Create(null));
    private static readonly ConcurrentDictionary<SkyObjectType, Lazy<IReadOnlyList<Data.SkyObject>?>> _prepared = [];
    private static readonly ConcurrentDictionary<(object File, SkyObjectType Type), IReadOnlyList<Data.SkyObject>?> _shipped = [];
    private static Task _preparing = Task.CompletedTask;

    // Before the database is closed.
    static SkyObjectsDB() => Engine.OnReset(static () =>
    {
        _prepared.Clear();
        _preparing.Wait();
    });

    public static ISkyObjectsDB Instance => _shared.Instance;

    /// <summary>The shipped catalogue is missing or damaged: there is nothing to draw a sky from.</summary>
    public static bool IsMissing => Instance is SQLiteSkyObjectsDB { IsMissing: true };

    /// <summary>The shipped catalogue without a path.</summary>
    public static ISkyObjectsDB Create(string? dbPath) => new SQLiteSkyObjectsDB(dbPath);

    /// <summary>Begins to read on a worker what every sky starts with.</summary>
    public static void Prepare()
    {
        foreach (var type in _firstTypes)
            _prepared[type] = new(() => Read(Instance, type));
        _preparing = Task.Run(static () =>
        {
            try
            {
                _ = Instance;
                foreach (var type in _firstTypes)
                    _ = _prepared.GetValueOrDefault(type)?.Value;

                // The places are asked for while the sky is built, the calendar as soon as it stands.
                _ = LocationsDB.Instance;
                _ = CalendarEventsDB.Instance;
            }
            catch (Exception e) when (e is not OutOfMemoryException)
            {
                // Whoever asks for the catalogue tries again, and hears why.
                _prepared.Clear();
            }
        });
    }

    /// <summary>All records of a kind, of the stars only the main ones; null when they can't be read.</summary>
    /// <remarks>Tests start the program hundreds of times in one process: they share what they read from the same file. Records never change.</remarks>
    internal static IReadOnlyList<Data.SkyObject>? Read(ISkyObjectsDB db, SkyObjectType type) =>
        !Engine.IsWatched && db is SQLiteSkyObjectsDB { Shipped: { } file } ? _shipped.GetOrAdd((file, type), _ => ReadAnew(db, type)) : ReadAnew(db, type);

    private static IReadOnlyList<Data.SkyObject>? ReadAnew(ISkyObjectsDB db, SkyObjectType type) => type switch
    {
        SkyObjectType.Star => db.GetMainStars(),
        SkyObjectType.Planet => db.GetPlanets(),
        SkyObjectType.Constellation => db.GetConstellations(),
        SkyObjectType.DeepSpace => db.GetDeepSpaceObjects(),
        SkyObjectType.MeteorShower => db.GetMeteorShowers(),
        SkyObjectType.Satellite => db.GetSatellites(true),
        SkyObjectType.Asteroid => db.GetAsteroids(true),
        SkyObjectType.Dwarf => db.GetDwarfs(true),
        SkyObjectType.Comet => db.GetComets(true),
        SkyObjectType.SatelliteGroup => db.GetSatelliteGroups(),
        _ => null,
    };

    /// <summary>What <see cref="Prepare"/> has read, for the first who wants it: after that the catalogue may have changed.</summary>
    internal static IReadOnlyList<Data.SkyObject>? TakePrepared(ISkyObjectsDB db, SkyObjectType type) =>
        !_prepared.IsEmpty && db == Instance && _prepared.TryRemove(type, out var records) ? records.Value : null;
}
