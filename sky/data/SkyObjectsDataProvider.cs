namespace Ostrel.Sky;

/// <summary>
/// Keeps the records of the catalogue in memory: a kind is read when it is first asked for, and a record from the server takes the old one's place.
/// </summary>
/// <remarks>Any thread. Listeners are called on the caller's, with the lock held: they may ask again, but not wait for another thread that asks.</remarks>
public sealed class SkyObjectsDataProvider
{
    private readonly Dictionary<SkyObjectType, Dictionary<int, Data.SkyObject>> _typeToIdToObj = [];
    private readonly HashSet<SkyObjectType> _filledFromDbTypes = [];
    private readonly ISkyObjectsDB _db;

    public SkyObjectsDataProvider() : this(SkyObjectsDB.Instance) { }

    public SkyObjectsDataProvider(ISkyObjectsDB db) => _db = db;

    /// <summary>Records were taken in after the first reading of their kind.</summary>
    public event Action<object, IReadOnlyList<Data.SkyObject?>>? ObjectsUpdated;

    /// <summary>Makes the record of a star by its number where the database has none: millions of rows would cost every start.</summary>
    public Func<int, Data.Star?>? StarBeyondDatabase { get; set; }

    public Lock SyncRoot { get; } = new();

    /// <summary>Reads a kind from the database, the first time without telling anyone, and again only by force.</summary>
    /// <returns>What was read, if it is wanted and there was anything to read.</returns>
    public IReadOnlyList<Data.SkyObject>? Fetch(SkyObjectType type, bool force, bool returnFetched)
    {
        lock (SyncRoot)
        {
            var isFirst = _filledFromDbTypes.Add(type);
            if (!isFirst && !force)
                return null;
            var records = SkyObjectsDB.TakePrepared(_db, type) ?? SkyObjectsDB.Read(_db, type);
            Merge(records, skipNotify: isFirst);
            return returnFetched ? records : null;
        }
    }

    public T? Get<T>((SkyObjectType Type, int Id) key) where T : Data.SkyObject
    {
        lock (SyncRoot)
        {
            if (RecordsOf(key.Type).TryGetValue(key.Id, out var record))
                return record as T;
            record = GetFromDb(key.Type, key.Id);
            if (record != null)
                Merge([record], skipNotify: false);
            return record as T;
        }
    }

    /// <summary>All records of a kind, in a new list. Of the stars only the main ones are read; any other comes by its number.</summary>
    public T[] Get<T>(SkyObjectType type) where T : Data.SkyObject
    {
        lock (SyncRoot)
        {
            Fetch(type, force: false, returnFetched: false);
            return [.. RecordsOf(type).Values.OfType<T>()];
        }
    }

    public void Merge(Data.SkyObject? record)
    {
        if (record != null)
            Merge([record]);
    }

    public void Merge(IEnumerable<Data.SkyObject?>? records)
    {
        lock (SyncRoot)
            Merge(records as IReadOnlyList<Data.SkyObject?> ?? records?.ToArray(), skipNotify: false);
    }

    public List<Data.Star> GetStars(string column, string searchText, int limit, int skip) => _db.GetStars(column, searchText, limit, skip);
    public List<Data.Star> GetStars(IReadOnlyList<string> columns, string searchText, int limit, int skip) => _db.GetStars(columns, searchText, limit, skip);
    public List<int> GetConstellationIds(int starId) => _db.GetConstellationIds(starId);

    private Dictionary<int, Data.SkyObject> RecordsOf(SkyObjectType type)
    {
        if (!_typeToIdToObj.TryGetValue(type, out var records))
            _typeToIdToObj.Add(type, records = []);
        return records;
    }

    private void Merge(IReadOnlyList<Data.SkyObject?>? records, bool skipNotify)
    {
        if (records == null)
            return;
        foreach (var record in records)
            if (record != null)
                RecordsOf(record.Type)[record.Id] = record;
        if (!skipNotify)
            ObjectsUpdated?.Invoke(this, records);
    }

    private Data.SkyObject? GetFromDb(SkyObjectType type, int id) => type switch
    {
        SkyObjectType.Star => _db.GetStar(id) ?? StarBeyondDatabase?.Invoke(id),
        SkyObjectType.Planet => _db.GetPlanet(id),
        SkyObjectType.Constellation => _db.GetConstellation(id),
        SkyObjectType.DeepSpace => _db.GetDeepSpaceObject(id),
        SkyObjectType.MeteorShower => _db.GetMeteorShower(id),
        SkyObjectType.Satellite => _db.GetSatellite(id, true),
        SkyObjectType.Asteroid => _db.GetAsteroid(id, true),
        SkyObjectType.Dwarf => _db.GetDwarf(id, true),
        SkyObjectType.Comet => _db.GetComet(id, true),
        SkyObjectType.SatelliteGroup => _db.GetSatelliteGroup(id),
        _ => null,
    };
}
