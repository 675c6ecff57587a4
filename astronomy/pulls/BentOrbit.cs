namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The way of a body at which the planets pull: for each stretch of time the orbit that it follows there.</summary>
/// <remarks>
/// From a waypoint on the body runs on the orbit that it has there, and a cubic adds by how much that misses the next one: so the way has neither gaps nor
/// corners. Before the first waypoint and after the last one their orbits go on.
/// </remarks>
/// <param name="way">In the order of time. Several orbits may share it; each of them serves one thread.</param>
/// <param name="present">Its period and size are told.</param>
public sealed class BentOrbit(Waypoint[] way, Orbit present) : Orbit
{
    private const double OneMinute = 1.0 / 1440;

    // Of the stretch in use; -1 is the time before all.
    private int _at = -2;
    private Miss _miss;

    // For some hours round a moment a parabola does as well, to a thousandth of a second of arc: a running clock asks for one moment after the other.
    private Waypoint _near;
    private double _nearDays, _fall;

    public override Vector3D PositionAtTime(double jd)
    {
        Find(jd);
        if (!(Math.Abs(jd - _near.Date) < _nearDays))
        {
            _near = way[Math.Max(_at, 0)].Coast(jd);
            var cube = Math.Pow(_near.Place.Length, 3);
            (_nearDays, _fall) = (0.05 * Math.Sqrt(cube), Waypoint.Sun / (2 * cube));
        }

        var days = jd - _near.Date;
        return ((_near.Place * (1 - (_fall * days * days))) + (_near.Velocity * days) + _miss.At(jd)) * AstroConstants.KmPerAu;
    }

    public override Vector3D VelocityAtTime(double jd) => (PositionAtTime(jd + OneMinute) - PositionAtTime(jd - OneMinute)) / (2 * OneMinute);
    public override double GetPeriod() => present.GetPeriod();
    public override double GetBoundingRadius() => present.GetBoundingRadius();

    /// <summary>The place between two waypoints, in their units.</summary>
    public static Vector3D Join(in Waypoint here, in Waypoint there, double jd) => here.Coast(jd).Place + new Miss(here, there).At(jd);

    private void Find(double jd)
    {
        if (_at >= -1 && (_at < 0 || way[_at].Date <= jd) && (_at == way.Length - 1 || jd < way[_at + 1].Date))
            return;
        var (low, high) = (-1, way.Length);
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            (low, high) = way[middle].Date <= jd ? (middle, high) : (low, middle);
        }

        (_at, _nearDays) = (low, 0);
        _miss = _at < 0 || _at == way.Length - 1 ? default : new(way[_at], way[_at + 1]);
    }

    /// <summary>By how much the orbit of a waypoint misses the next one, growing from nothing.</summary>
    private readonly struct Miss
    {
        private readonly double _date, _days;
        private readonly Vector3D _place, _velocity;

        public Miss(in Waypoint here, in Waypoint there)
        {
            var coast = here.Coast(there.Date);
            (_date, _days) = (here.Date, there.Date - here.Date);
            (_place, _velocity) = (there.Place - coast.Place, (there.Velocity - coast.Velocity) * _days);
        }

        public Vector3D At(double jd)
        {
            if (_days == 0)
                return default;
            var part = (jd - _date) / _days;
            return ((_place * (3 - (2 * part))) + (_velocity * (part - 1))) * (part * part);
        }
    }
}
