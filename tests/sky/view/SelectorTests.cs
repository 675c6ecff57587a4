/*
 * Checks where the sky's time, view and selection end up after the selector is given an object or
 * a calendar event. The constructor begins a run of the shared sky and lets the static delegate
 * read the selector's own selection. Each test calls Select and then steps the stage, because the
 * view flies over many frames and is at its goal only afterwards. Requests that lead nowhere must
 * leave the time or the view as they were.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What a link, a list or an event asks the sky to show.</summary>
public sealed class SelectorTests : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460697.291666667;

    private readonly RunningSky _sky;
    private readonly ISelector _selector;

    public SelectorTests(SharedSky shared)
    {
        _sky = shared.Begin(Evening);
        _selector = ServiceInitializer.Instance<ISelector>()!;
        Dispatcher.Instance!.Ensure();
        SkyCoreBase.GetSelectedObject = () => _selector.Selection!.SelectedObject;
    }

    public void Dispose() => _sky.End();

    /// <summary>
    /// Days from the evening. An event that is over is shown at its end (-1), a running one at the
    /// present moment (0), and a coming one at its start (1), also when it has no end.
    /// </summary>
    [Theory]
    [InlineData(-2, -1.0, -1)]
    [InlineData(-1, 1.0, 0)]
    [InlineData(1, 2.0, 1)]
    [InlineData(1, null, 1)]
    public void An_event_is_shown_at_a_moment_within_it(double start, double? end, double shown)
    {
        CalendarEventObject[] objects = [new(SkyObjectType.Planet, 3), new(SkyObjectType.Planet, 5)];
        // A missing end is handed over as 0, not as a time, and must not be taken for an end long
        // past.
        _selector.Select(new CalendarEvent("", CalendarEventType.Opposition, Evening + start,
            end == null ? 0 : Evening + end.Value, [.. objects]), skyObject: null);
        _sky.Stage.Step(70);
        // Six places of a day are about a tenth of a second.
        Assert.Equal(Evening + shown, _sky.Time.Jd, 6);
        Assert.Same(_sky.Planet(5), _selector.Selection!.SelectedObject);
        // Pixels from the middle: the flight has ended on the object.
        Assert.InRange(_sky.OnScreen(_sky.Planet(5)).Length, 0, 2);
    }

    /// <summary>Over Luxor, in the middle of six minutes of darkness.</summary>
    [Fact]
    public void An_eclipse_is_seen_in_its_view_and_however_close_one_zooms()
    {
        const double Darkest = 2461619.9203;
        _sky.Core.LocationProvider.CurrentLocation = new(25.69, 32.64, 80);
        var (sun, moon) = (_sky.Objects.Sun!, _sky.Objects.Moon!);
        // The event spans 2.4 hours to either side, and the parameters name the exact moment to be
        // shown.
        _selector.Select(new CalendarEvent("", CalendarEventType.TotalSolarEclipse, Darkest - 0.1, Darkest + 0.1, [sun.ToCalendarEventObject()!]),
            new SkyParams(Darkest, null, null), now: false);
        _sky.Stage.Step(150);
        Assert.InRange(_sky.OnScreen(sun).Length, 0, 2);
        // Large enough to be seen as a disc, yet well within the picture.
        Assert.InRange(_sky.Viewer.GlobeSize(moon, Darkest), 100, 400);

        // Far more turns than the zoom has room for, so that it runs into its limit.
        for (var turn = 0; turn < 40; turn++)
        {
            _sky.Viewer.TouchWheel(1);
            _sky.Stage.Step(5);
        }
        _sky.Stage.Step(60);
        // The picture is 800 pixels high, so even the closest view keeps the whole disc in it.
        Assert.InRange(_sky.Viewer.GlobeSize(moon, Darkest), 400, 700);
    }

    /// <summary>Jupiter has moved from one side of the sky to the other by then. The view turns all the way without a jump.</summary>
    [Fact]
    public void With_a_date_the_view_flies_to_where_the_object_stands_then()
    {
        var jupiter = _sky.Planet(5);
        // Starts a little beside Jupiter, so the view has something to fly to.
        _sky.Viewer.LookAt(jupiter.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator) + new Vector3D(0.1, 0.1, 0));
        _sky.Stage.Step(2);
        _selector.Select(jupiter, new SkyParams(Evening + 0.4, null, null), now: false);
        // Measured against the horizon, since 0.4 days turn the sky by about 144 degrees while
        // Jupiter hardly moves among the stars.
        var (largest, before) = (0.0, OverHorizon);
        for (var frame = 0; frame < 70; frame++)
        {
            _sky.Stage.Step();
            // Keeps the largest turn between two neighbouring frames, which a jump would raise.
            largest = Math.Max(largest, Vector3D.Angle(before, OverHorizon));
            before = OverHorizon;
        }
        Assert.Equal(Evening + 0.4, _sky.Time.Jd, 6);
        Assert.InRange(_sky.OnScreen(jupiter).Length, 0, 2);
        // Degrees in one frame: a view that stood still would stay under 1, and one that jumped
        // would pass 6.
        Assert.InRange(double.RadiansToDegrees(largest), 1, 6);
    }

    [Fact]
    public void What_nobody_knows_leaves_the_view_as_it_was()
    {
        var (rotation, field) = (_sky.Viewer.Rotation, _sky.Viewer.UniversalFieldOfView);
        // One event has no objects at all, the other names a planet that doesn't exist.
        CalendarEvent[] events = [new("", CalendarEventType.Opposition, Evening + 1, 0, null),
            new("", CalendarEventType.Opposition, Evening + 1, 0, [new(SkyObjectType.Planet, 999)])];
        foreach (var unknown in events)
        {
            _selector.Select(unknown, skyObject: null);
            _selector.Select(unknown, new SkyParams(Evening + 1, null, null), now: false);
        }
        // Zero, negative and NaN values must be ignored too, or the field compared below would
        // differ.
        _sky.Viewer.UniversalFieldOfView = 0;
        _sky.Viewer.FieldOfView = -1;
        _sky.Viewer.Scale = float.NaN;
        _sky.Stage.Step(5);
        Assert.Equal((Evening, field), (_sky.Time.Jd, _sky.Viewer.UniversalFieldOfView));
        // Rotations are compared by the angle between them, with room for rounding only.
        Assert.InRange(QuaternionD.Angle(rotation, _sky.Viewer.Rotation), 0, 1e-9);
    }

    /// <summary>The station's elements are of another year: it can be chosen, which tells why it isn't seen.</summary>
    [Fact]
    public void The_view_does_not_fly_to_what_has_no_known_place()
    {
        var (rotation, station) = (_sky.Viewer.Rotation, _sky.Objects.SkyObject(SkyObjectType.Satellite, 25544)!);
        _selector.Select(station, new SkyParams(Evening, null, null), now: false);
        _sky.Stage.Step(70);
        // The choice is made even though the view stays where it is.
        Assert.Same(station, _selector.Selection!.SelectedObject);
        Assert.InRange(QuaternionD.Angle(rotation, _sky.Viewer.Rotation), 0, 1e-9);
    }

    // Where the view points, with the horizon as the ground.
    private Vector3D OverHorizon => QuaternionD.Conjugate(_sky.Core.Navigator.LookRotation(_sky.Time.Jd)) * _sky.Viewer.Forward;
}
