using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const double CloseToMiddle = 0.9986295347545738;
    private static readonly SkyObjectType[] _bodyTypes = [SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet];

    // All 13,000 are looked at in every frame of a close view.
    private DeepSpaceObject[]? _deepSky;
    private SatellitesScript? _satellites;

    /// <summary>The object that the view follows when it looks closely.</summary>
    public SkyObject? TrackedObject => _trackedObject ??= SkyCoreBase.SelectedObject;

    /// <summary>Clip distances that hold an object with all that goes round it.</summary>
    public static void GetObserverNearFar(SkyObject? obj, double jd, float infoFade, out double near, out double far)
    {
        (near, far) = (ObserverNearClipPlane, ObserverFarClipPlane);
        if (obj is null or StaticObject || SkyCoreBase.Viewer is not { } viewer || (infoFade > 0.5f && viewer.UniversalFieldOfView > 0.3f))
            return;
        var distance = Vector3D.Distance(obj.GetPosition(jd, SkyCoreBase.Navigator), viewer.Position);
        var factor = obj is PlanetSolarObject or MissionSolarObject ? 20 : 2;
        var margin = BadCaseRendering(obj, jd) ? Math.Max(distance / 100000, (obj is SmallSolarObject ? 1 : 5) * viewer.SurfaceRadius(obj, jd)) : 100000;
        (near, far) = (Math.Max(distance / factor, distance - margin), Math.Min(distance * factor, distance + margin));
    }

    private void UpdateObserverNearFar()
    {
        GetObserverNearFar(_trackedObject, Jd, _infoState.FadeOf(_trackedObject), out var near, out var far);
        (ObserverCamera.Near, ObserverCamera.Far) = ((float)near, (float)far);
        CopyToMaskCamera();
    }

    private void UpdateTrackedObject(SkyObject? selected)
    {
        var before = _trackedObject;
        if (_universalFov > UntrackingThreshold)
            (_trackedObject, _givenTan) = (null, double.PositiveInfinity);
        else if (_universalFov < TrackingThreshold)
            _trackedObject = DetectObjectForTracking() ?? _trackedObject;
        _trackedObject ??= selected;
        if (_trackedObject != before)
            PlaceObserverCamera();
    }

    // The body nearest the middle. A planet wins over its moons, and the Sun lets a moon win.
    private SkyObject? DetectObjectForTracking()
    {
        var (best, bestDot) = ((SkyObject?)null, 0.0);
        var (solar, solarDot) = ((SolarObject?)null, 0.0);
        foreach (var type in _bodyTypes)
        {
            var bodies = Bodies(type);
            for (var i = 0; i < bodies.Count; i++)
                if (bodies[i] != _objects.Earth)
                    Consider(bodies[i]);
        }
        foreach (var deepSpace in _deepSky ??= [.. _objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace)])
            if (GetFastVisibility(deepSpace, Jd) && PixelSize(deepSpace, Jd) > deepSpace.MinPixelSize)
                Consider(deepSpace);

        // One that only crosses the view must not take it along.
        if (_trackedObject is null or Satellite)
        {
            var satellites = Bodies(SkyObjectType.Satellite);
            for (var i = 0; i < satellites.Count; i++)
                Consider(satellites[i]);
        }
        return solarDot > CloseToMiddle ? solar : bestDot > CloseToMiddle ? best : null;

        void Consider(SkyObject obj)
        {
            if (!obj.IsPlaceKnown(_timeManager) || !GetFastVisibility(obj, Jd) || !IsVisible(obj, Jd))
                return;
            var dot = Vector3D.Dot(Forward, obj.GetDirection(this, Jd, Navigator));
            if (obj is SolarObject body)
            {
                if (body.IsMoon && solar is { IsMoon: false } && solar != _objects.Sun)
                    return;
                if (dot > solarDot)
                    (solar, solarDot) = (body, dot);
            }
            if (dot > bestDot)
                (best, bestDot) = (obj, dot);
        }
    }

    // Whatever lies near the middle may be zoomed in on until it fills the view. Far outside, it no longer counts.
    private double BetterThreshold(SkyObjectType type, double threshold)
    {
        var bodies = Bodies(type);
        for (var i = 0; i < bodies.Count; i++)
        {
            var body = bodies[i];
            if (!body.IsPlaceKnown(_timeManager))
                continue;
            var closest = ClosestFov(body);
            if (closest >= threshold || !IsVisible(body, Jd))
                continue;
            var half = SkyObjectTargetFov(body, Jd) / 2;
            var angle = Vector3D.Angle(Forward, body.GetDirection(this, Jd, Navigator));
            var freedom = Math.Clamp((angle / half * 0.5) - 1, 0, 1);
            threshold = (threshold * freedom) + (closest * (1 - freedom));
        }
        return threshold;
    }

    private void ForgetDeepSky(SkyObjectType type, IEnumerable<SkyObject>? objects)
    {
        if (type == SkyObjectType.DeepSpace)
            _deepSky = null;
    }

    private IReadOnlyList<SolarObject> Bodies(SkyObjectType type) =>
        (type == SkyObjectType.Satellite ? (_satellites ??= SceneObject.FindAny<SatellitesScript>())?.Drawn : _skyCore.ObjectsInTheSky?.Invoke(type)) ?? [];
}
