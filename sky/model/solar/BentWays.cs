using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Sky;

/// <summary>The ways of small bodies from 1900 to 2100, as the planets bend them; those of most comets only for some years.</summary>
/// <remarks>Any thread may ask: what is known changes as a whole.</remarks>
public sealed class BentWays
{
    // 1 January of 1900 and of 2101.
    private const double First = 2415020.5, Last = 2488434.5;

    /// <summary>Astronomical units. Passing the Earth any nearer, a body is thrown off its way: what was an inch before becomes degrees within years.</summary>
    private const double ThrownOff = 0.001;

    private volatile Dictionary<(SkyObjectType Type, int Id), BentWay> _known = [];
    private volatile bool _isCancelled;

    /// <summary>Null while there is none. One from older elements serves until that of newer ones is ready.</summary>
    public BentWay? Of(Data.SkyObject record) => _known.GetValueOrDefault((record.Type, record.Id));

    /// <summary>The one that follows from these elements and no others.</summary>
    public BentWay? Of(SkyObjectType type, int id, Ephemeris elements) =>
        _known.TryGetValue((type, id), out var known) && known.Elements == elements ? known : null;

    /// <summary>Nobody wants them any more: whoever works them out ends within moments.</summary>
    public void Cancel() => _isCancelled = true;

    /// <summary>Works out the ways of all records whose elements are new. It takes seconds, and one thread at a time.</summary>
    /// <returns>Those records.</returns>
    public List<Data.SkyObject> Renew(IEnumerable<Data.SkyObject> records)
    {
        var (known, changed, pulls) = (_known, new List<Data.SkyObject>(), new Lazy<Pulls>());
        var (ways, carrier) = (new Dictionary<(SkyObjectType Type, int Id), BentWay>(known), new Lazy<OrbitCarrier>(() => new(pulls.Value)));
        foreach (var record in records)
        {
            if (_isCancelled)
                break;
            if (record is not IHasEphemeris { Ephemeris: { } elements }
                || (known.TryGetValue((record.Type, record.Id), out var old) && old.Elements == elements))
                continue;
            if (SolarConstructor.StartOf(record.Type, elements) is not { Date: > First and < Last } start)
                continue;
            var passages = record is Data.Comet ? CometReturns.Of(record.Name) : [];
            // A comet's gas pushes it too: unless its returns are known, it is followed while it is certain, and to the passage that its elements tell of.
            var days = record is Data.Comet && passages.IsEmpty ? Math.Max(CometSolarObject.CertainDays, Math.Abs(elements.Tp - start.Date)) : Last - First;
            var way = carrier.Value.Carry(start, Math.Max(start.Date - days, First), Math.Min(start.Date + days, Last));
            ways[(record.Type, record.Id)] = new(elements,
                passages.IsEmpty ? way : Returns.Precede(CometReturns.Earlier(record.Name), Returns.Move(way, passages)),
                CertainPart(way, start.Date, pulls.Value));
            changed.Add(record);
        }

        _known = ways;
        return changed;
    }

    /// <summary>From the date of its elements to both sides, until it has been thrown off.</summary>
    private static DoubleRange CertainPart(Waypoint[] way, double start, Pulls pulls)
    {
        return DoubleRange.CreateFromBounds(End(way.Reverse().SkipWhile(point => point.Date > start), First),
            End(way.SkipWhile(point => point.Date < start), Last));

        double End(IEnumerable<Waypoint> points, double end) =>
            points.SkipWhile(point => !IsNear(point)).SkipWhile(IsNear).Select(static point => point.Date).FirstOrDefault(end);
        bool IsNear(Waypoint point) => (point.Place - pulls.PlaceOfEarth(point.Date)).Length < ThrownOff;
    }
}
