using Ostrel.Astronomy;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The next rise or set of many objects at one moment and place.</summary>
/// <remarks>
/// A point among the stars goes round once in a sidereal day: three looks at its altitude tell the whole way. A search step by step,
/// as for all others, would take seconds for a thousand galaxies.
/// </remarks>
public sealed class NextRise
{
    // A list shows one moment, and counts its days from another.
    private const int KeptMoments = 2;

    private const double SiderealDay = 0.99726957;

    // Degrees. Where the ground turns otherwise, as on another planet, the guess is wrong.
    private const double Tolerance = 0.05;

    private static readonly double _third = SiderealDay / 3;

    /// <summary>The true altitude, in degrees, of a star that the air lifts to the horizon.</summary>
    private static readonly double _horizon = Enumerable.Range(0, 30).Aggregate(0.0, static (altitude, _) => -Refraction.ForwardCorrection(altitude, 1013, 15));

    private static readonly List<NextRise> _kept = [];

    private readonly SkyParams _param;
    private readonly INavigator _navigator;
    private readonly Vector3D[] _up;
    private readonly Dictionary<SkyObject, (CalendarEventType, double)> _known = [];

    static NextRise() => Engine.OnReset(_kept.Clear);

    private NextRise(SkyParams param, INavigator navigator) =>
        (_param, _navigator, _up) = (param, navigator, [navigator.Up(param.Jd), navigator.Up(param.Jd + _third), navigator.Up(param.Jd + (2 * _third))]);

    /// <summary>Remembers what it has found, for a list that is sorted by it and for its rows.</summary>
    public static NextRise At(SkyParams param, INavigator navigator)
    {
        foreach (var one in _kept)
            if (one._param.Jd == param.Jd && one._param.Location == param.Location && one._navigator == navigator)
                return one;
        if (_kept.Count >= KeptMoments)
            _kept.RemoveAt(0);
        var made = new NextRise(param, navigator);
        _kept.Add(made);
        return made;
    }

    /// <summary>The next set of an object that is up, the next rise of another; 0 when there is none within a week.</summary>
    public (CalendarEventType Type, double Jd) Of(SkyObject obj)
    {
        if (!_known.TryGetValue(obj, out var found))
            _known[obj] = found = (obj is StaticObject fixedOne and not Constellation ? OfFixed(fixedOne) : null) ?? obj.RiseSetEventJd(_param, _navigator);
        return found;
    }

    private (CalendarEventType Type, double Jd)? OfFixed(StaticObject obj)
    {
        var direction = obj.Direction;
        var (now, later, last) = (Vector3D.Dot(direction, _up[0]), Vector3D.Dot(direction, _up[1]), Vector3D.Dot(direction, _up[2]));
        var level = Math.Sin(double.DegreesToRadians(_horizon));
        var type = now > level ? CalendarEventType.Set : CalendarEventType.Rise;

        // The sine of the altitude is middle + swing * cos(angle - highest).
        var middle = (now + later + last) / 3;
        var (along, aside) = (now - middle, (later - last) / Math.Sqrt(3));
        var (swing, highest) = (Math.Sqrt((along * along) + (aside * aside)), Math.Atan2(aside, along));
        var way = (level - middle) / swing;
        if (!(Math.Abs(way) < 1))
            return (type, 0);
        var angle = highest + (type == CalendarEventType.Set ? Math.Acos(way) : -Math.Acos(way));
        var jd = _param.Jd + (SiderealDay * MathEx.CircleRemainder(angle / Math.Tau, 1));
        return Math.Abs(obj.GetAltitude(jd, _navigator) - _horizon) < Tolerance ? (type, jd) : null;
    }
}
