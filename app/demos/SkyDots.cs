/*
 * Marks the brightest stars, the bodies other than Earth and the horizon with dots. OnStart
 * chooses them and fixes one colour for each dot; OnLateUpdate puts the dots in that same order,
 * so a change in one method needs the same in the other.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Asks the sky camera for each thing where it stands and how large it looks, and draws just that.</summary>
public sealed class SkyDots : Component
{
    private const int StarCount = 300, RingSteps = 720;
    private const float LeastBody = 3, LargestBody = 4000;

    private Star[] _stars = [];
    private SolarObject[] _bodies = [];
    private Dots _dots = null!;

    protected override void OnStart()
    {
        var objects = ServiceInitializer.Instance<IObjects>()!;
        _stars = [.. objects.SkyObjects<Star>(SkyObjectType.Star).OrderBy(star => star.Magnitude).Take(StarCount)];
        _bodies = [.. objects.SkyObjects<SolarObject>(SkyObjectType.Planet).Where(body => body != objects.Earth)];
        _dots = new Dots(SceneObject,
            [.. _stars.Select(star => star.Color), .. _bodies.Select(_ => new Color(1, 0.85f, 0.5f)),
                .. Enumerable.Repeat(new Color(0.35f, 0.45f, 0.65f), RingSteps)]);
    }

    // After the camera has moved.
    protected override void OnLateUpdate()
    {
        if (SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator || ServiceInitializer.Instance<ITimeManager>() is not { } time)
            return;
        var (jd, dot) = (time.Jd, 0);
        // Magnitude 2 gives 4 - 1.4 = 2.6; the clamp keeps faint stars at 1.7 or more and bright
        // ones at 5 or less.
        foreach (var star in _stars)
            _dots.Put(dot++, Place(viewer, star.Direction), Math.Clamp(4 - (0.7f * star.Magnitude), 1.7f, 5));
        foreach (var body in _bodies)
            _dots.Put(dot++, Place(viewer, body.GetDirection(viewer, jd, navigator)), Math.Clamp(viewer.PixelSize(body, jd) / 2, LeastBody, LargestBody));
        // Turns directions of height 0 in the observer's frame into those of the sky, which gives
        // the horizon in steps of half a degree.
        var look = navigator.LookRotation(jd);
        for (var i = 0; i < RingSteps; i++)
        {
            var (sin, cos) = Math.SinCos(i * Math.Tau / RingSteps);
            _dots.Put(dot++, Place(viewer, look * new Vector3D(sin, 0, cos)), 1.8f);
        }
        _dots.Show();
    }

    /// <summary>
    /// A Z of 0 or less isn't in front of the camera, and gives null.
    /// </summary>
    private static Vector2? Place(IViewer viewer, Vector3D direction) =>
        viewer.WorldToScreenCenteredPoint(direction) is { Z: > 0 } place ? new((float)place.X, (float)place.Y) : null;
}
