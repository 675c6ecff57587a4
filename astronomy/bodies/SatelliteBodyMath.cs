using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Satellites;
using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy;

/// <summary>An artificial satellite of the Earth, placed from its element sets inside a window of dates (UTC).</summary>
/// <remarks>
/// Elements grow stale within weeks. Outside the window the first or last revolution inside it is repeated, so that the satellite
/// keeps moving in a plausible way; whether it may be shown there is decided from <see cref="BaseBodyMath.Validate"/>.
/// </remarks>
public sealed class SatelliteBodyMath : BaseBodyMath
{
    public const double ShortValidPeriod = 10.0;
    public const double LongValidPeriod = 365.25;

    private const double EarthRadiiPerKilometre = 1.0 / 6371;

    private readonly SatelliteOrbit _orbit;
    private readonly QuaternionD _equator;

    // What the repeated revolutions need: the places at both ends, the drift over one revolution there, and the turn that joins the directions of flight.
    private Vector3D _posMin, _posMax, _cycleCorrectionNearMin, _cycleCorrectionNearMax;
    private QuaternionD _rotationNearMin, _rotationNearMax;

    // Further element sets by their epochs; empty unless some were added.
    private readonly List<SatelliteOrbit> _orbits = [];

    public SatelliteBodyMath(SatelliteOrbit orbit, double minValidJd, double maxValidJd)
    {
        _orbit = orbit;
        MinValidDate = minValidJd;
        MaxValidDate = maxValidJd;
        FixedOrbitPeriod = orbit.PeriodDays;
        FixedOrbitSize = orbit.SemiMajorAxis;

        // Elements are given in the equator of their date. The turn to the ecliptic of J2000 hardly changes while they last,
        // but over 27 years it grows to a third of a degree: 5 degrees for a space station overhead.
        _equator = QuaternionD.Conjugate(new SEarthRotationModel().ComputeEquatorOrientation(orbit.EpochJdUtc));

        PrepareEnds();
    }

    /// <summary>The last result that the orbit model gave up on; it stays until another one fails, or until it is cleared.</summary>
    public PropagatedPosition? Error { get; set; }

    public string NoradId => _orbit.Elements.CatalogueNumber;

    public double Eccentricity => _orbit.Elements.Eccentricity;

    /// <summary>The element set in force: the last whose epoch lies before the date.</summary>
    public SatelliteOrbit Orbit(double jd)
    {
        if (_orbits.Count == 0)
        {
            return _orbit;
        }
        var after = _orbits.FindIndex(orbit => orbit.EpochJdUtc >= jd);
        return _orbits[after < 0 ? ^1 : Math.Max(after - 1, 0)];
    }

    /// <summary>
    /// Adds element sets, sorted by epoch, which from now on take the place of the first one. The window then begins with the earliest of them.
    /// </summary>
    public void AddTles(IEnumerable<SatelliteOrbit> orbits)
    {
        foreach (var orbit in orbits)
        {
            var later = _orbits.FindIndex(known => known.EpochJdUtc > orbit.EpochJdUtc);
            _orbits.Insert(later < 0 ? _orbits.Count : later, orbit);
        }
        if (_orbits.Count > 0)
        {
            MinValidDate = _orbits[0].EpochJdUtc;
            PrepareEnds();
        }
    }

    /// <summary>The place that the elements give, whatever the window says.</summary>
    public Vector3D Position(double jd)
    {
        var place = Propagate(jd).PositionKm * EarthRadiiPerKilometre;
        place = _equator * new Vector3D(place.X, place.Z, -place.Y);
        return new(-place.X, place.Y, place.Z);
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd < MinValidDate)
        {
            var cycles = Math.Floor((jd - MinValidDate) / FixedOrbitPeriod);
            var place = Position(jd - cycles * FixedOrbitPeriod) + _cycleCorrectionNearMin * cycles;
            return _posMin + _rotationNearMin * (place - _posMin);
        }
        if (jd > MaxValidDate)
        {
            var cycles = Math.Floor((jd - MaxValidDate) / FixedOrbitPeriod) + 1;
            var place = Position(jd - cycles * FixedOrbitPeriod) + _cycleCorrectionNearMax * cycles;
            return _posMax + _rotationNearMax * (place - _posMax);
        }
        return Position(jd);
    }

    /// <summary>The point of the Earth below the satellite, at the nearest date inside the window.</summary>
    public GeodeticPosition GetCoordGeo(double jd)
    {
        jd = Math.Min(Math.Max(jd, MinValidDate), MaxValidDate);
        return Orbit(jd).ToGeodetic(Propagate(jd));
    }

    public override QuaternionD GetSpin(double jd) => throw new NotSupportedException("Nothing is known of how a satellite turns");

    public override QuaternionD GetEquatorOrientation(double jd) => throw new NotSupportedException("Nothing is known of how a satellite turns");

    private void PrepareEnds()
    {
        var (min, max, period) = (MinValidDate, MaxValidDate, FixedOrbitPeriod);
        _posMin = Position(min);
        _posMax = Position(max);
        _cycleCorrectionNearMin = Position(min + period) - _posMin;
        _cycleCorrectionNearMax = _posMax - Position(max - period);
        _rotationNearMin = Turn(Position(min + period - Second) - Position(min + period), _posMin - Position(min + Second));
        _rotationNearMax = Turn(Position(max - period + Second) - Position(max - period), _posMax - Position(max - Second));
    }

    private static QuaternionD Turn(Vector3D from, Vector3D to) => QuaternionD.FromToRotation(from.Normalized, to.Normalized);

    private PropagatedPosition Propagate(double jd)
    {
        var place = Orbit(jd).PositionAt(jd);
        if (place.Error != PropagationError.None)
        {
            Error = place;
        }
        return place;
    }
}
