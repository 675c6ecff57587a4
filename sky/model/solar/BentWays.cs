using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Sky;

/// <summary>The ways of asteroids, dwarf planets and some comets from 1900 to 2100, as the planets bend them.</summary>
/// <remarks>Any thread may ask: what is known changes as a whole.</remarks>
public sealed class BentWays
{
    // 1 January of 1900 and of 2101.
    private const double First = 2415020.5, Last = 2488434.5;

    private volatile Dictionary<(SkyObjectType Type, int Id), (Ephemeris Elements, Waypoint[] Way)> _known = [];
    private volatile bool _isCancelled;

    /// <summary>Null while there is none. One from older elements serves until that of newer ones is ready.</summary>
    public Waypoint[]? Of(Data.SkyObject record) => _known.GetValueOrDefault((record.Type, record.Id)).Way;

    /// <summary>The one that follows from these elements and no others.</summary>
    public Waypoint[]? Of(SkyObjectType type, int id, Ephemeris elements) =>
        _known.TryGetValue((type, id), out var known) && known.Elements == elements ? known.Way : null;

    /// <summary>Nobody wants them any more: whoever works them out ends within moments.</summary>
    public void Cancel() => _isCancelled = true;

    /// <summary>Works out the ways of all records whose elements are new. It takes seconds, and one thread at a time.</summary>
    /// <returns>Those records.</returns>
    public List<Data.SkyObject> Renew(IEnumerable<Data.SkyObject> records)
    {
        var (known, changed, carrier) = (_known, new List<Data.SkyObject>(), (OrbitCarrier?)null);
        var ways = new Dictionary<(SkyObjectType Type, int Id), (Ephemeris Elements, Waypoint[] Way)>(known);
        foreach (var record in records)
        {
            if (_isCancelled)
                break;
            if (record is not IHasEphemeris { Ephemeris: { } elements }
                || (known.TryGetValue((record.Type, record.Id), out var old) && old.Elements == elements))
                continue;
            var passages = record is Data.Comet ? CometReturns.Of(record.Name) : [];
            if ((record is Data.Comet && passages.IsEmpty) || SolarConstructor.StartOf(record.Type, elements) is not { Date: > First and < Last } start)
                continue;
            carrier ??= new(new Pulls());
            var way = carrier.Carry(start, First, Last);
            ways[(record.Type, record.Id)] = (elements, passages.IsEmpty ? way : Returns.Move(way, passages));
            changed.Add(record);
        }

        _known = ways;
        return changed;
    }
}
