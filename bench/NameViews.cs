/*
 * Builds a repeatable view of the sky from a number and then moves it. The constructor seeds a
 * Random with the number and lets Meeting or Evening choose a target, a field of view and, through
 * Settle, a place and a time; the running sky is changed on the way. It then fixes the direction,
 * the selection and the kind of motion. After that the caller calls Show for each frame and steps
 * the stage itself. As all draws come from one sequence, another draw or another order changes the
 * views that belong to the numbers.
 */
using System.Globalization;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What moves while one looks.</summary>
internal enum ViewMotion
{
    None,
    Turn,
    Zoom,
    Clock,
}

/// <summary>Somewhere on the Earth, between 2026 and 2036, somebody looks at the sky. One in two sees a close meeting of Moon, planets and bright
/// stars.</summary>
internal sealed class NameViews
{
    private const double Begin = 2461041.5, Days = 3652;
    private const float WidestField = 100, NarrowestField = 0.4f;
    private const float BrightStar = 1.7f, KnownStar = 2.5f;

    // Of 1: how far from the ecliptic planets and the Moon come by.
    private const double NearEcliptic = 0.12;

    /// <summary>
    /// Drawn evenly, so an id that stands here three times is chosen in three of eight draws.
    /// </summary>
    private static readonly int[] _wanderers = [31, 31, 31, 1, 2, 4, 5, 6];

    private readonly RunningSky _sky;
    private readonly Random _chance;
    private double _azimuth, _altitude;
    private float _field;

    /// <param name="sky">Turned to the view.</param>
    /// <param name="number">Of the view: the same one has always the same.</param>
    public NameViews(RunningSky sky, int number)
    {
        (_sky, _chance) = (sky, new(number));
        var target = _chance.Next(2) == 0 ? Meeting() : Evening();
        if (target != null)
            (_azimuth, _altitude) = (SkyUtils.Azimuth(Way(target), sky.Core.Navigator.LookRotation(Jd)), SkyUtils.Altitude(Way(target), Up));
        else
            (_azimuth, _altitude) = (_chance.Next(360), 5 + _chance.Next(70));

        // Seldom exactly in the middle.
        _azimuth += (_chance.NextDouble() - 0.5) * 0.4 * _field;
        _altitude = Math.Clamp(_altitude + ((_chance.NextDouble() - 0.5) * 0.3 * _field), -10, 85);
        sky.Selected = target != null && _chance.Next(5) == 0 ? target : null;
        // The draw gives -2 to 3, and all below 1 becomes None: half of the views stay still, and
        // each motion gets one in six.
        Motion = (ViewMotion)Math.Max(_chance.Next(-2, 4), 0);
        Target = target;
    }

    public ViewMotion Motion { get; }
    public SkyObject? Target { get; }

    private double Jd => _sky.Time.Jd;
    private Vector3D Up => _sky.Core.Navigator.Up(Jd);

    /// <summary>Everything stands where it does after this share of the motion.</summary>
    public void Show(double share, double seconds)
    {
        var field = _field;
        // The factor goes from 1 at share 0 to 0.4 or 2.5 at share 1. A field of 50° thus ends at
        // 20°, or at 125°, which the clamp below cuts to 100°.
        if (Motion == ViewMotion.Zoom)
            field *= (float)Math.Pow(_azimuth > 180 ? 0.4 : 2.5, share);
        // Unlike the share, this adds to the present time at each call: one second counts as an
        // hour. A frame of 1/30 s moves the clock by 2 minutes, and 0 seconds leave it alone.
        if (Motion == ViewMotion.Clock)
            _sky.Core.TimeProvider.Jd = Jd + (seconds / 24);
        _sky.Viewer.UniversalFieldOfView = Math.Clamp(field, NarrowestField, WidestField);

        // Through a telescope one follows what one looks at.
        if (Motion == ViewMotion.Clock && _field < 20 && Target != null)
            _sky.Viewer.LookAt(Way(Target));
        else
            _sky.Look(_azimuth + (Motion == ViewMotion.Turn ? 0.5 * _field * share : 0), _altitude);
    }

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{_sky.Core.LocationProvider.CurrentLocation.Latitude:0}° {Jd:0.0000}, {_sky.Viewer.UniversalFieldOfView:0.0}° "
            + $"at {_azimuth:0} {_altitude:0}, {Motion}{(_sky.Selected is { } chosen ? $", chosen {chosen.Name}" : "")}");

    private SkyObject Meeting()
    {
        // Sorted by id, so that an index drawn at random means the same star whatever order the
        // collection has.
        var stars = _sky.Objects.SkyObjects<Star>(SkyObjectType.Star)
            .Where(static star => star.Magnitude < BrightStar && Math.Abs(star.Direction.Y) < NearEcliptic)
            .OrderBy(static star => star.Id).ToArray();
        while (true)
        {
            var one = _sky.Planet(_wanderers[_chance.Next(_wanderers.Length)]);
            SkyObject other = _chance.Next(2) == 0 ? stars[_chance.Next(stars.Length)] : _sky.Planet(_wanderers[_chance.Next(_wanderers.Length)]);
            // The id alone isn't enough for the second object, which may be a star whose id comes
            // from another numbering.
            var isFast = one.Id == 31 || (other is SolarObject && other.Id == 31);
            // A fast pair is searched through 28 days in steps of 0.1, a slow one through 700 days
            // in steps of 2. The distance that is near enough lies between 0.4° and 5.4°.
            var (start, step, enough) = (Begin + (_chance.NextDouble() * Days), isFast ? 0.1 : 2, 0.4 + (5 * _chance.NextDouble()));
            for (var jd = start; one != other && jd < start + (isFast ? 28 : 700); jd += step)
            {
                // Settle comes last because it moves the observer and the clock and steps the
                // stage, which is slow. It runs only for a date on which the two are more than
                // 0.3° apart but near enough.
                if (Apart(one, other, jd) is not (var apart and > 0.3) || apart > enough || !Settle(jd, one))
                    continue;
                // At least one and a half times the distance, so that both fit: 2° apart gives a
                // field from 3° to 100°.
                _field = Field(Math.Max(1.5 * apart, NarrowestField));
                return one;
            }
        }
    }

    private SkyObject? Evening()
    {
        // Drawn once for all attempts, while the object and the date are drawn anew in each. A 3
        // means no target: then darkness is enough, and the constructor chooses the direction
        // freely.
        var known = _chance.Next(4);
        for (var attempt = 0; attempt < 20; attempt++)
        {
            SkyObject? target = known switch
            {
                0 => _sky.Planet(_wanderers[_chance.Next(_wanderers.Length)]),
                1 => Any(_sky.Objects.SkyObjects<Star>(SkyObjectType.Star).Where(static star => star.Magnitude < KnownStar)),
                2 => Any(_sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(static figure => figure.IsRegular)),
                _ => null,
            };
            if (!Settle(Begin + (_chance.NextDouble() * Days), target))
                continue;
            _field = Field(target == null ? 20 : NarrowestField);
            return target;
        }
        return null;
    }

    private T Any<T>(IEnumerable<T> all) where T : SkyObject => all.OrderBy(static one => one.Id).ToArray() is var sorted
        ? sorted[_chance.Next(sorted.Length)] : null!;

    /// <summary>Finds a place, and an hour of this day, where it is dark, or nearly so, and the object is up.</summary>
    private bool Settle(double jd, SkyObject? target)
    {
        for (var attempt = 0; attempt < 3; attempt++)
        {
            _sky.Core.LocationProvider.CurrentLocation = new(_chance.Next(-60, 66), _chance.Next(-180, 180), 10, "UTC", Location.Type.User);
            var darkness = _chance.Next(8) == 0 ? 5 : -8;
            for (var hour = 0; hour < 12; hour++)
            {
                // Tries half hours on both sides in turn: 0, -0.5, +1, -1.5 and so on to -5.5
                // hours. The step after it lets the sky follow before the heights are read.
                _sky.Core.TimeProvider.Jd = jd + ((hour % 2 == 0 ? hour : -hour) / 48.0);
                _sky.Stage.Step();
                if (SkyUtils.Altitude(Way(_sky.Objects.Sun!), Up) < darkness && (target == null || SkyUtils.Altitude(Way(target), Up) > 4))
                    return true;
            }
        }
        return false;
    }

    /// <summary>
    /// Even in the ratio, not in degrees, so that narrow fields come as often as wide ones: with a
    /// least of 1°, a draw of 0.5 gives 10°.
    /// </summary>
    private float Field(double least) => (float)(least * Math.Pow(WidestField / least, _chance.NextDouble()));
    private Vector3D Way(SkyObject obj) => obj.GetDirection(_sky.Viewer, Jd, _sky.Core.Navigator);

    private double Apart(SkyObject one, SkyObject other, double jd) => double.RadiansToDegrees(Vector3D.Angle(At(one, jd), At(other, jd)));

    /// <summary>
    /// Works for any date without touching the clock, which lets Meeting search years ahead. For a
    /// solar object the observer's position is subtracted; the others keep one direction.
    /// </summary>
    private Vector3D At(SkyObject obj, double jd) =>
        obj is SolarObject ? obj.GetPosition(jd, _sky.Core.Navigator) - _sky.Core.Navigator.Position(jd) : obj.Direction;
}
