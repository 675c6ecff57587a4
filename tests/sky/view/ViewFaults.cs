/*
 * Plays a random series of what people do with the sky and tells after which step the view isn't
 * where it should be. After runs the series: Change picks an action and returns its name with a
 * fault or null, and Begin starts from a new place after a fault or when the clock has left its
 * range. Leave notes the view that the next steps must keep. Changes of clock and place are
 * measured against that note by Fault, while actions that move the view on purpose are judged by
 * their own goal, if at all, and then call Leave.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>Does with clock, place, choice, paths and curves what people do, and tells where the view doesn't stand as they left it.</summary>
internal sealed class ViewFaults
{
    private const int FramesOfFlight = 130, FramesOfHold = 60, Edge = 60, Dot = 30;
    /// <summary>
    /// Begin draws its date from the first 2000 days of this range, which leaves at least 2000 days
    /// ahead of it.
    /// </summary>
    private const double Minute = 1 / 1440.0, From = 2460000, To = 2464000;

    // Degrees and pixels that nobody sees.
    private const double Unseen = 0.05, SlowStart = 4, OnFinger = 3;

    private readonly RunningSky _sky;
    private readonly ISelector _selector = ServiceInitializer.Require<ISelector>();
    private readonly ISkyCurveManager _curves = ServiceInitializer.Require<ISkyCurveManager>();
    private readonly Random _random;
    private readonly SkyObject[] _objects;

    // As the hand has left it: the view over the horizon, and where the chosen object stood, if it was in the window.
    private Vector3D _view;
    private Vector3D? _pixel;

    public ViewFaults(RunningSky sky, int seed)
    {
        (_sky, _random) = (sky, new(seed));

        // A click on a date beside the curve leads to its dot.
        sky.Settings.CurvePointMark.Value = PointMark.None;
        SkyCoreBase.GetSelectedObject = () => Chosen;
        // Magnitudes run backwards: the smallest number is the brightest star.
        var brightest = sky.Objects.SkyObjects<Star>(SkyObjectType.Star).MinBy(static star => star.Magnitude)!;
        _objects = [.. new[] { 0, 1, 2, 4, 5, 6, 8, 31 }.Select(sky.Planet), brightest];
    }

    /// <summary>The farthest that the horizon leant in a frame, in degrees.</summary>
    public double Lean { get; private set; }

    private SkyViewer Viewer => _sky.Viewer;
    private ITimeProvider Clock => _sky.Core.TimeProvider;
    private SkyObject? Chosen => _selector.Selection?.SelectedObject;
    private QuaternionD Horizon => _sky.Core.Navigator.LookRotation(_sky.Time.Jd);
    /// <summary>
    /// Taking the rotation of the horizon out of the direction leaves the view as seen from the
    /// ground. It stays the same while the sky turns with the clock.
    /// </summary>
    private Vector3D View => QuaternionD.Conjugate(Horizon) * Viewer.Forward;

    /// <summary>One change after the other.</summary>
    public IEnumerable<string> After(int changes)
    {
        // Fault needs a note to compare with, even for the first change.
        Leave();
        for (var i = 0; i < changes; i++)
        {
            var (what, fault) = Change();
            if (fault != null)
                yield return $"{i}: {what}: {fault}";
            // Without a new beginning the next changes would be measured against the same old note
            // and tell the same fault again.
            if (fault != null || !(Clock.Jd is > From and < To))
                Begin();
        }
    }

    private (string What, string? Fault) Change()
    {
        switch (_random.Next(9))
        {
            case 0:
                // The last factor is -1 or 1, so a step of 30 days goes back or forth, one to
                // twelve times.
                var (step, count) = (new[] { 1 / 24.0, 1, 30, 365 }[_random.Next(4)] * (_random.Next(2) - 0.5) * 2, _random.Next(1, 13));
                for (var i = 0; i < count; i++)
                    Set(Clock.Jd + step);
                return ($"{count} steps of {step:0.##} days", Fault());
            case 1:
                // Between 20 minutes back and 20 minutes forth in each frame.
                var pace = (_random.NextDouble() - 0.5) * 40 * Minute;
                for (var i = 0; i < 60; i++)
                    Set(Clock.Jd + pace);
                return ($"an hour at {pace / Minute:0} minutes a frame", Fault());
            case 2:
                Clock.Now = true;
                Step(5);
                return ("now", Fault());
            case 3:
                // The arcsine spreads the places evenly over the globe instead of crowding them at
                // the poles: a draw of 0.75 gives asin(0.5), which is 30 degrees north.
                var place = new Location(double.RadiansToDegrees(Math.Asin((_random.NextDouble() * 2) - 1)), (_random.NextDouble() * 360) - 180, 0);
                _sky.Core.LocationProvider.CurrentLocation = place;
                Step(3);
                return ($"at {place.Latitude:0}, {place.Longitude:0}", Fault());
            case 4 or 5:
                return Choose();
            case 6:
                Pull();
                return ("pulled", null);
            case 7:
                return HoldPath();
            default:
                return ClickCurve();
        }
    }

    private (string, string?) Choose()
    {
        var (obj, before, last) = (_objects[_random.Next(_objects.Length)], View, Chosen);
        // Half of the choices come with a date of their own, up to 200 days before or after the
        // clock.
        if (_random.Next(2) == 0)
            _selector.Select(obj);
        else
            _selector.Select(obj, new SkyParams(Clock.Jd + (_random.NextDouble() * 400) - 200, null, null), now: _random.Next(3) == 0);
        Step(4);
        // After four frames the flight may have turned the view by no more than SlowStart degrees.
        // Choosing the same object again isn't judged by this.
        var thrown = obj == last ? 0 : double.RadiansToDegrees(Vector3D.Angle(before, View));

        // Whoever is in a hurry changes the clock on the way.
        Step(_random.Next(40));
        if (_random.Next(2) == 0)
            Set(Clock.Jd + _random.NextDouble());
        // The flight must be over before Leave, or a view still on its way would become the note.
        Step(FramesOfFlight);
        Leave();
        // OnScreen counts from the middle of the window, so a short length means that the object
        // stands there. A thrown start is told first.
        return ($"{obj.Name} chosen", thrown > SlowStart ? $"first thrown by {thrown:0} degrees"
            : _sky.OnScreen(obj) is { Z: > 0, Length: < OnFinger } ? null : "not in the middle");
    }

    private void Pull()
    {
        Viewer.TouchWheel(_random.Next(-1, 2), new Vector2(_random.Next(SkyScreen.Width), _random.Next(SkyScreen.Height)));
        Step(60);
        // Twenty moves of at most 30 and 12 pixels lead at most 600 and 240 pixels away, so the
        // finger stays inside a window of 1280 by 800.
        var (at, way) = (new Vector2(640, 400), new Vector2(_random.Next(-30, 31), _random.Next(-12, 13)));
        Viewer.TouchBegin(at);
        for (var i = 0; i < 20; i++)
        {
            Viewer.TouchMove(at += way, way);
            Step(1);
        }
        Viewer.TouchEnd();
        // Lets the view glide to rest, as later changes are measured against where it stands now.
        Step(100);
        Leave();
    }

    private (string, string?) HoldPath()
    {
        _sky.Settings.TrajectoryVisible.Value = _random.Next(2) == 0 ? TrajectoryVisibility.Classic : TrajectoryVisibility.RelativeToObserver;
        Step(40);
        var what = $"{_sky.Settings.TrajectoryVisible.Value} path of {Chosen?.Name}";

        // Nearer by, the finger would be on the object itself.
        if (Chosen == null || Find(place => _sky.Paths.HitTest(place, 2, out _, out _) && Away(place) > Edge) is not { } finger)
            return (what, null);
        Viewer.TouchBegin(finger);
        Step(FramesOfHold);
        // Measured while the finger is still down: by now the chosen object must have come under
        // it.
        var fault = Beside(finger, OnFinger);
        Viewer.TouchEnd();
        Step(5);
        Leave();
        return (what, fault);
    }

    private (string, string?) ClickCurve()
    {
        if (Chosen is not SolarObject body || _curves.SupportedCurves(body) is not { Count: > 0 } types)
            return ("no curve", null);
        var type = types[_random.Next(types.Count)];
        _curves.Draw(type, body);
        Step(40);
        // No touch is sent here. The first place where HitTest answers true counts as the click,
        // and the chosen object must then stand within Dot pixels of it.
        var hit = Find(_curves.HitTest);
        Step(3);
        Leave();
        _curves.ResetCurve();
        return ($"{type} of {body.Name}", hit is { } place ? Beside(place, Dot) : null);
    }

    // At random, in the middle part of the window.
    private Vector2? Find(Func<Vector2, bool> isHit)
    {
        // Gives up after 3000 places. The callers then report no fault, since nothing was touched.
        for (var i = 0; i < 3000; i++)
        {
            var place = new Vector2(_random.Next(Edge, SkyScreen.Width - Edge), _random.Next(Edge, SkyScreen.Height - Edge));
            if (isHit(place))
                return place;
        }
        return null;
    }

    /// <summary>
    /// A miss counts only if a level view could have put the object there at all.
    /// </summary>
    private string? Beside(Vector2 place, double limit) =>
        Away(place) is var away && away < limit || !CanStandAt(FromMiddle(place)) ? null : $"{away:0} pixels beside the hand";

    /// <summary>
    /// Needs a chosen object; HoldPath and ClickCurve make sure of one first.
    /// </summary>
    private double Away(Vector2 place) => Vector3D.Distance(_sky.OnScreen(Chosen!), FromMiddle(place));
    private static Vector3D FromMiddle(Vector2 place) => new(place.X - (SkyScreen.Width / 2f), place.Y - (SkyScreen.Height / 2f), 1);

    private string? Fault()
    {
        // With no noted pixel the direction over the horizon has to stay; otherwise the chosen
        // object has to keep its pixel, and the view may turn with it.
        if (_pixel is not { } pixel)
        {
            var degrees = double.RadiansToDegrees(Vector3D.Angle(_view, View));
            return degrees < Unseen ? null : $"turned by {degrees:0.0} degrees";
        }

        var away = Vector3D.Distance(pixel, _sky.OnScreen(Chosen!));
        return away < 1 || !CanStandAt(pixel) ? null : $"{Chosen!.Name} {away:0} pixels from its place";
    }

    // Near the zenith and the nadir no level view shows the chosen object far to the side, nor one beyond them from below.
    private bool CanStandAt(Vector3D pixel)
    {
        var its = MathEx.ScreenCenteredToWorldPoint(pixel, QuaternionD.Identity, Viewer.Tan).Normalized;
        // The sine of the object's altitude.
        var height = Vector3D.Dot(Chosen!.GetDirection(Viewer, _sky.Time.Jd, _sky.Core.Navigator), _sky.Core.Navigator.Up(_sky.Time.Jd));
        // Tilting a level camera moves the pixel's direction on a circle of radius sqrt(1 - X *
        // X), which limits the height it can reach; the cosine takes off what is lost above or
        // below the middle. At X = 0.5 and Y = 0 the limit is 0.866, about 60 degrees.
        return Math.Abs(height) < Math.Sqrt(1 - (its.X * its.X)) * Math.Cos(Math.Atan2(Math.Abs(its.Y), its.Z)) - 0.001;
    }

    private void Set(double jd)
    {
        Clock.Jd = jd;
        Step(1);
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _sky.Stage.Step();
            // In a level view the right-hand axis is square to the horizon's up and the product is
            // 0. Leaning by 10 degrees gives 0.17, and the arcsine turns it back into 10. Taken in
            // each frame, so that a lean in mid-flight counts too.
            Lean = Math.Max(Lean, double.RadiansToDegrees(Math.Asin(Math.Abs(Vector3D.Dot(Viewer.Rotation * Vector3D.Right, Horizon * Vector3D.Up)))));
        }
    }

    private void Begin()
    {
        // The choice is dropped before the clock jumps, so the new beginning has no object to
        // follow.
        _selector.Select(null);
        Clock.Jd = From + (_random.NextDouble() * 2000);
        Step(3);
        _sky.Look(_random.Next(360), _random.Next(-20, 80));
        Viewer.UniversalFieldOfView = 60;
        Step(3);
        Leave();
    }

    private void Leave() => (_view, _pixel) = (View, Viewer.ObjectInScreen(Chosen, _sky.Time.Jd, onlyCenterMatters: false) ? _sky.OnScreen(Chosen!) : null);
}
