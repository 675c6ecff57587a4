/*
 * Turns the state of the sky into a parameter for the flares, and tests whether a body blocks the
 * ray to the Sun. GetParam gives the field of view, lowered to 0 as the Moon moves in, on the
 * scale of _byField; IsCovered walks the scene's bodies instead. Both look up what they need at
 * first use and keep it.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The flares of the Sun in the sky: none in narrow fields of view, below the horizon, and behind the Moon.</summary>
public sealed class NxProFlares : Flares
{
    // By the field of view in degrees.
    private static readonly VisibilityInfo[] _byField = [new(1, 0, 0.3f), new(5, 0.08f, 0.3f), new(60, 0.3f, 0.15f)];

    private IObjects? _objects;
    private SolarScript? _solar;

    public override IReadOnlyList<VisibilityInfo> VisibilityInfoArray => _byField;

    public override float GetParam(Vector3 cameraPos, Vector3 sunPos)
    {
        _objects ??= ServiceInitializer.Instance<IObjects>();
        if (_objects is not { Sun: { } sun, Moon: { } moon } || SkyCoreBase.Viewer is not { } viewer
            || SkyCoreBase.Navigator is not { } navigator || BaseBody == null)
            return 0;
        var jd = BaseBody.TimeData.Jd;
        if (sun.GetAltitude(jd, navigator) < 0)
            return 0;
        var (toSun, toMoon) = (sun.GetPosition(jd, navigator) - viewer.Position, moon.GetPosition(jd, navigator) - viewer.Position);
        var apart = double.DegreesToRadians(SkyUtils.Angle(toSun, toMoon)) - (viewer.SurfaceRadius(moon, jd) / toMoon.Length);
        // Sun radii from the Sun's centre to the Moon's edge: with both radii 0.25 degrees and the
        // centres 0.375 apart it is 0.5, so a field of 60 gives 30.
        var uncovered = Math.Max(0, apart / (viewer.SurfaceRadius(sun, jd) / toSun.Length));
        return (float)(Math.Min(uncovered, 1) * viewer.UniversalFieldOfView);
    }

    protected override bool IsCovered(Vector3 from, Vector3 sun)
    {
        _solar ??= SceneObject.FindAny<SolarScript>();
        if (_solar == null)
            return false;
        var way = (sun - from).Unit();
        foreach (var one in _solar.SceneObjects)
        {
            if (!one.SceneObject.Active || one.IsPoint || one.SolarObject == BaseBody?.SolarObject)
                continue;
            var to = one.SceneObject.Position - from;
            // Negative for a body behind the eye, which can't block the ray though its line may
            // pass through it.
            var along = Vector3.Dot(to, way);
            if (along > 0 && Vector3.Distance(to, way * along) < one.Viewer.SurfaceRadius(one.SolarObject, one.TimeData.Jd))
                return true;
        }
        return false;
    }
}
