using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Somewhere on the Earth, between 2026 and 2036, somebody looks at Sun, Moon, a planet or any part of the sky, at any height.</summary>
internal sealed class LightViews
{
    private const double Begin = 2461041.5, Days = 3652;
    private const double WidestField = 110;
    private const int FramesOfRest = 8;

    private static readonly int[] _planets = [1, 2, 4, 5, 6, 7, 8];

    /// <summary>Where the Moon takes the Sun's light, or the Earth the Moon's.</summary>
    private static readonly (double Jd, int Latitude, int Longitude)[] _eclipses =
    [
        (2461619.9215, 26, 33), (2461619.89, 26, 33), (2461797.2056, 37, -6), (2461265.27, 43, -4), (2462136.203, 50, 60), (2461973.62, -32, 150),
    ];

    private readonly RunningSky _sky;
    private readonly Random _chance;
    private readonly double _field, _azimuth, _altitude;

    /// <param name="sky">Turned to the view.</param>
    /// <param name="number">Of the view: the same one has always the same.</param>
    public LightViews(RunningSky sky, int number)
    {
        (_sky, _chance) = (sky, new(number));
        var kind = number % 5;
        SolarObject? target = kind switch
        {
            0 => sky.Objects.Sun,
            1 => sky.Objects.Moon,
            2 => sky.Planet(_planets[_chance.Next(_planets.Length)]),
            _ => null,
        };
        What = target?.Name ?? (kind == 3 ? "Milky Way" : "sky");
        var galactic = 2 * Math.PI * _chance.NextDouble();
        Func<Vector3D>? way = target != null ? () => Way(target)
            : kind == 3 ? () => GalacticAxes.Rotation * new Vector3D(Math.Sin(galactic), 0, Math.Cos(galactic)) : null;
        Settle(way, isEclipse: kind < 2 && _chance.Next(10) == 0);
        sky.Stage.Step(2);

        var least = kind switch { 0 or 1 => 0.4, 2 => 0.01, 3 => 20, _ => 5 };
        _field = least * Math.Pow(WidestField / least, _chance.NextDouble());
        (_azimuth, _altitude) = way == null ? (_chance.Next(360), _chance.Next(-20, 80))
            : (SkyUtils.Azimuth(way(), sky.Core.Navigator.LookRotation(Jd)), SkyUtils.Altitude(way(), Up));

        // Seldom exactly in the middle.
        var aside = Math.Min(_field, 60) * (_field < 1 ? 0.1 : 0.3);
        _altitude = Math.Clamp(_altitude + ((_chance.NextDouble() - 0.5) * aside), -88, 88);
        _azimuth += (_chance.NextDouble() - 0.5) * aside / Math.Cos(double.DegreesToRadians(_altitude));
    }

    public string What { get; }

    private double Jd => _sky.Core.TimeProvider.Jd;
    private Vector3D Up => _sky.Core.Navigator.Up(Jd);

    /// <summary>What has been changed has had time to come.</summary>
    public void Rest()
    {
        for (var i = 0; i < FramesOfRest; i++)
        {
            // A very wide field would grow narrower by itself.
            _sky.Viewer.UniversalFieldOfView = (float)_field;
            _sky.Look(_azimuth, _altitude);
            _sky.Stage.Step(1, 0.25);
        }
    }

    public override string ToString()
    {
        var (place, sun, moon) = (_sky.Core.LocationProvider.CurrentLocation, _sky.Objects.Sun!, _sky.Objects.Moon!);
        var fromFull = double.RadiansToDegrees(moon.UnsignedPhaseAngle(sun, Jd, _sky.Core.Navigator));
        return FormattableString.Invariant($"{What}, {place.Latitude:0}° {place.Longitude:0}°, {Jd:0.0000}, {_field:0.00}° at {_azimuth:0.0} {_altitude:0.0}, ")
            + FormattableString.Invariant($"Sun {SkyUtils.Altitude(Way(sun), Up):0.0}°, Moon {SkyUtils.Altitude(Way(moon), Up):0.0}° {fromFull:0}° from full");
    }

    /// <summary>A place, and the hour of a day at which it stands nearest to the wanted height: one in two is near the horizon.</summary>
    private void Settle(Func<Vector3D>? way, bool isEclipse)
    {
        var (jd, latitude, longitude) = isEclipse ? _eclipses[_chance.Next(_eclipses.Length)]
            : (Begin + (_chance.NextDouble() * Days), _chance.Next(-60, 66), _chance.Next(-180, 180));
        var wanted = _chance.Next(2) == 0 ? _chance.Next(-6, 12) : _chance.Next(-30, 85);
        _sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
        Go(jd);
        _sky.Stage.Step();
        if (way == null || isEclipse)
            return;
        var (best, nearest) = (jd, double.MaxValue);
        for (var step = 0; step < 72; step++)
        {
            Go(jd + (step / 72.0));
            if (Math.Abs(SkyUtils.Altitude(way(), Up) - wanted) is var off && off < nearest)
                (best, nearest) = (Jd, off);
        }
        Go(best);
    }

    private void Go(double jd) => _sky.Core.TimeProvider.Jd = jd;
    private Vector3D Way(SkyObject obj) => obj.GetPosition(Jd, _sky.Core.Navigator) - _sky.Core.Navigator.Position(Jd);
}
