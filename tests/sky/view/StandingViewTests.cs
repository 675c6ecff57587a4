/*
 * Checks which direction the view keeps when time jumps, a hand drags or a flight is broken off.
 * The tests borrow one sky from the class fixture: Begin readies it for a moment, and Dispose
 * hands it back with End after each test. They measure in two ways: OverHorizon tells whether the
 * view stands still over the landscape, OnScreen whether an object keeps its pixel.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Whatever clock and place do, the view stands where the hand has left it.</summary>
public sealed class StandingViewTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    /// <summary>
    /// 21 January 2025, 19:00 Universal Time.
    /// </summary>
    private const double Evening = 2460697.291666667;

    public void Dispose() => shared.End();

    [Fact]
    public void After_many_changes_it_stands_where_it_was_left()
    {
        PathManagerTune.Init();
        var view = new ViewFaults(shared.Begin(Evening), seed: 1);
        Assert.Empty(view.After(200));
        Assert.InRange(view.Lean, 0, 0.01);
    }

    /// <summary>Jupiter goes out of the window with the hand and comes back with the hours. He takes the view along again when a hand has moved it.</summary>
    [Fact]
    public void What_the_hand_has_left_outside_takes_nothing_along_until_the_hand_comes_again()
    {
        var sky = shared.Begin(Evening);
        var jupiter = sky.Selected = sky.Planet(5);
        sky.Look(210, 50);
        sky.Stage.Step(2);
        Assert.False(sky.Viewer.ObjectInScreen(jupiter, sky.Time.Jd, onlyCenterMatters: false));
        // Jupiter is selected but wholly outside, so from here the view has to stay with the
        // landscape.
        var landscape = OverHorizon(sky);
        // Goes on in steps of six minutes until Jupiter's middle is in the window and at most 200
        // pixels from its centre line.
        while (!sky.Viewer.ObjectInScreen(jupiter, sky.Time.Jd, onlyCenterMatters: true) || Math.Abs(sky.OnScreen(jupiter).X) > 200)
            Wait(0.1);
        Assert.InRange(Vector3D.Angle(landscape, OverHorizon(sky)), 0, 1e-6);

        // A drag of only ten pixels, with Jupiter in the window, is enough to bind the view to him
        // again.
        sky.Viewer.TouchBegin(new(640, 400));
        sky.Viewer.TouchMove(new(650, 400), new(10, 0));
        sky.Stage.Step(60);
        sky.Viewer.TouchEnd();
        var pixel = sky.OnScreen(jupiter);
        // One hour in all, in which the sky turns by about 15 degrees, yet his pixel may move by
        // half a pixel only.
        for (var i = 0; i < 10; i++)
            Wait(0.1);
        Assert.InRange(Vector3D.Distance(pixel, sky.OnScreen(jupiter)), 0, 0.5);

        void Wait(double hours)
        {
            sky.Core.TimeProvider.Jd += hours / 24;
            sky.Stage.Step();
        }
    }

    /// <summary>Her middle is outside, and a crater stands in that of the window.</summary>
    [Fact]
    public void A_part_of_the_Moon_stays_as_she_does()
    {
        var sky = shared.Begin(Evening);
        var moon = sky.Selected = sky.Planet(31);
        var direction = moon.GetDirection(sky.Viewer, Evening, sky.Core.Navigator);
        // 0.0035 radians are 0.2 degrees sideways. Half the field is 0.1 degrees and the Moon's
        // radius about 0.25, so her middle is outside while her disc still covers the middle of
        // the window.
        sky.Viewer.LookAt((direction + (Vector3D.Cross(direction, sky.Core.Navigator.Up(Evening)).Normalized * 0.0035)).Normalized);
        sky.Viewer.UniversalFieldOfView = 0.2f;
        sky.Stage.Step(2);
        var pixel = sky.OnScreen(moon);
        Assert.True(pixel.Length > 700);
        // 72 minutes in a single jump.
        sky.Core.TimeProvider.Jd = Evening + 0.05;
        sky.Stage.Step(2);
        Assert.InRange(Vector3D.Distance(pixel, sky.OnScreen(moon)), 0, 1);
    }

    [Fact]
    public void Whoever_looks_elsewhere_at_once_ends_a_flight()
    {
        var sky = shared.Begin(Evening);
        var there = SkyUtils.RaDecToWorld(5, -20);
        sky.Viewer.SetObserverCamera(sky.Planet(5), 0);
        sky.Stage.Step(20);
        // Comes while the flight to Jupiter is under way. Time, field and direction must all end
        // at the new goal, with nothing left of the old one.
        ServiceInitializer.Require<ISelector>().Select(new(5, -20), SkyViewer.ScaleByFov(30), new SkyParams(Evening + 100, null, null));
        sky.Stage.Step(90);
        Assert.Equal((Evening + 100, 30f), (sky.Time.Jd, MathF.Round(sky.Viewer.UniversalFieldOfView, 2)));
        Assert.InRange(Vector3D.Angle(there, sky.Viewer.Forward), 0, 1e-6);
    }

    /// <summary>
    /// Takes the turning of the horizon out of the view's direction. The result stays the same
    /// while the view is fixed to the landscape, although Forward itself changes with time.
    /// </summary>
    private static Vector3D OverHorizon(RunningSky sky) => QuaternionD.Conjugate(sky.Core.Navigator.LookRotation(sky.Time.Jd)) * sky.Viewer.Forward;
}
