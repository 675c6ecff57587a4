using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

public sealed partial class SelectionScript
{
    private const float BodyPixels = 10;
    private const float StarPixels = 16;
    private const float FigurePixels = 32;

    private float _radiusMultiplier = 1;

    private static float Scale => Utils.PixelScale(0);
    private float Reach => _radiusMultiplier * BodyPixels * Scale;

    /// <summary>Bodies first; stars and deep sky only where no body is near. A larger multiplier reaches farther.</summary>
    public SkyObject? ObjectByScreenPosition(float x, float y, float searchRadiusMultiplier)
    {
        _radiusMultiplier = searchRadiusMultiplier;
        var tap = new Vector2(x - (SkyScreen.Width / 2f), y - (SkyScreen.Height / 2f));
        var found = NearestSatellite(tap);
        if (found is not { Distance: <= 0 })
            found = Nearer(found, NearestBody(tap));
        if (found is not { Distance: <= 0 })
            found = Nearer(found, NearestFigure(tap));
        var info = _infoState is { IsInfoMode: true, SkyObject: { } shown } ? shown : null;

        if (found == null && info != null && SelectedObject is { } selected)
        {
            var (place, depth) = CalcObjectScreenPositionAndDepth(selected);
            if (depth > 0 && Vector2.Distance(tap, new(place.X, place.Y)) < FigurePixels * Scale)
                return info;
        }
        if (found == null || found.Distance > BodyPixels * Scale)
            found = Nearer(found, NearestStar(tap));
        if (found == null || found.Distance > BodyPixels * Scale)
            found = Nearer(found, NearestDeepSky(tap));
        return info == null || (found != null && found.Obj != SelectedObject) ? found?.Obj : info;
    }

    private static SearchSelectionObject? Nearer(SearchSelectionObject? known, SearchSelectionObject? other) =>
        known == null || (other != null && other.Distance < known.Distance) ? other : known;

    private SearchSelectionObject? NearestSatellite(Vector2 tap)
    {
        var isOff = _settings?.ArtificialSatellites.Value == SatelliteModeType.Off;
        return Nearest(SatellitesScript?.SatellitesOnScreen ?? [], tap, EdgeDistance,
            obj => obj is Satellite satellite && (!isOff || SkyObject.AreObjectsEqual(obj, SelectedObject))
                && satellite.IsValidTime(_timeData!, SkyCoreBase.Viewer!));
    }

    // Of two bodies alike near, the planet is meant rather than its moon. Ours has none beside it, and often stands in the middle of a figure.
    // The ground isn't drawn, and hides nothing: as a body it would lie over half of what is down.
    private SearchSelectionObject? NearestBody(Vector2 tap) => Nearest(_objects!.SolarObjects(), tap, (obj, place, at) =>
    {
        var edge = EdgeDistance(obj, place, at);
        return obj is PlanetSolarObject { IsMoon: false } or PlanetSolarObject { id: BodyId.Moon } && edge <= Reach ? edge / 2 : (edge / 2) + (Reach / 2);
    }, obj => obj is SolarObject { IsSelectable: true } && obj != _objects!.Earth);

    private SearchSelectionObject? NearestFigure(Vector2 tap)
    {
        if (_settings is not { } settings || !(settings.ConstellationImageVisible.Value || settings.ConstellationGraphVisible.Value)
            || ConstellationsScript is not { IsRunning: true } figures)
            return null;
        return Nearest(figures.sceneObjects.Values.Where(static figure => figure.SceneObject.ActiveInHierarchy)
            .Select(static figure => figure.SkyObject).OfType<Constellation>(), tap,
            (obj, place, at) => Vector2.Distance(place, at) - Math.Min(FigurePixels * _radiusMultiplier * Scale, HalfSize(obj)), static _ => true);
    }

    // Inside several, the smallest is meant. There are thousands, most of them far out of view.
    private SearchSelectionObject? NearestDeepSky(Vector2 tap)
    {
        var cone = new ViewCone(SkyCoreBase.Viewer!);
        return Nearest(_objects!.SkyObjects(SkyObjectType.DeepSpace), tap, (obj, place, at) =>
        {
            var (distance, half, least) = (Vector2.Distance(place, at), HalfSize(obj), 2 * Scale);
            return half < least ? float.MaxValue : distance > half ? distance - half : -least * least / half;
        }, obj => obj is DeepSpaceObject dso && cone.Meets(dso.Direction, ViewCone.ReachOf(dso)));
    }

    private float HalfSize(SkyObject obj) => SkyCoreBase.Viewer!.PixelSize(obj, _timeData!.Jd) / 2;
    private float EdgeDistance(SkyObject obj, Vector2 place, Vector2 tap) => Math.Max(0, Vector2.Distance(place, tap) - HalfSize(obj));

    private SearchSelectionObject? Nearest(IEnumerable<SkyObject> objects, Vector2 tap,
        Func<SkyObject, Vector2, Vector2, float> distanceOf, Func<SkyObject, bool> isMeant)
    {
        SearchSelectionObject? best = null;
        foreach (var obj in objects)
        {
            if (!isMeant(obj) || !SkyCoreBase.Viewer!.IsVisible(obj, _timeData!.Jd))
                continue;
            var (place, depth) = CalcObjectScreenPositionAndDepth(obj);
            if (depth <= 0)
                continue;
            var distance = distanceOf(obj, new(place.X, place.Y), tap);
            if (distance != 0 && (distance > Reach || (best != null && distance >= best.Distance)))
                continue;
            if (distance == 0 && best is { Distance: <= 0 } && depth >= best.Depth)
                continue;
            best = new(obj, distance, depth);
        }
        return best;
    }

    // The meshes know where all stars are; the first one too small to be tapped ends its mesh,
    // for all after it are fainter. Only stars that came later have no order.
    private SearchSelectionObject? NearestStar(Vector2 tap)
    {
        if (StarsScript is not { IsRunning: true } field || SkyCoreBase.Viewer is not { } viewer)
            return null;
        var reach = _radiusMultiplier * StarPixels * Scale;
        var direction = (Vector3)MathEx.ScreenCenteredToWorldPoint(new(tap.X, tap.Y, 1), viewer.Rotation, viewer.Tan).normalized;
        var near = reach * float.DegreesToRadians(viewer.FieldOfView) / SkyScreen.Height * 2;
        var (limit, power) = field.MeshParameters;
        var (best, bestDistance) = ((Star?)null, float.MaxValue);
        for (var buffer = 0; buffer < field.starMeshes.Length; buffer++)
        {
            if (field.starMeshes[buffer] is not { } mesh || !field.stars[buffer].SceneObject.ActiveInHierarchy)
                continue;
            var places = mesh.Positions;
            for (var i = 0; i < field.starCounts[buffer]; i++)
            {
                if (Vector3.DistanceSquared(places[4 * i], direction) > near * near)
                    continue;
                var seen = viewer.WorldToScreenCenteredPoint(places[4 * i]);
                if (seen.z <= 0 || Math.Abs(seen.x) >= SkyScreen.Width / 2.0 || Math.Abs(seen.y) >= SkyScreen.Height / 2.0)
                    continue;
                var distance = Vector2.Distance((Vector2)seen, tap);
                if (_radiusMultiplier == 1 && distance > StarSize.MaxRadius)
                    continue;
                var radius = field.RadiusOnScreen(buffer, i, limit, power);
                if (radius < StarSize.MinSelectionRadius)
                {
                    if (buffer < field.usualBuffers)
                        break;
                    continue;
                }
                var edge = Math.Max(0, distance - radius);
                if (edge > reach || edge >= bestDistance)
                    continue;
                if (field.GetStar(buffer, i) is not { } star)
                    Log.Error($"no star corresponds to point in buffer {buffer} offset {i}");
                else if (star.magnitude <= _settings!.LimitMagnitude.Value)
                    (best, bestDistance) = (star, edge);
            }
        }
        if (best == null)
            (best, bestDistance) = NearestFigureStar(tap, direction, near, reach);
        return best == null ? null : new(best, bestDistance, float.MaxValue);
    }

    // The stars of a drawn figure can be tapped even when the field draws them too small.
    private (Star? Star, float Distance) NearestFigureStar(Vector2 tap, Vector3 direction, float near, float reach)
    {
        var (best, bestDistance) = ((Star?)null, float.MaxValue);
        if (ConstellationsScript is not { } figures)
            return (best, bestDistance);
        foreach (var graph in figures.starGraphs.Values)
        {
            if (!graph.IsAlive())
                continue;
            foreach (var star in graph.GetStars() ?? [])
            {
                var place = (Vector3)star.GetDirection(SkyCoreBase.Viewer!, _timeData!.Jd, SkyCoreBase.Navigator!);
                if (Vector3.DistanceSquared(place, direction) > near * near)
                    continue;
                var seen = SkyCoreBase.Viewer!.WorldToScreenCenteredPoint(place);
                var distance = Vector2.Distance((Vector2)seen, tap);
                if (seen.z <= 0 || distance > StarSize.MaxRadius)
                    continue;
                var edge = Math.Max(0, distance - StarSize.MinSelectionRadius);
                if (edge <= reach && edge < bestDistance)
                    (best, bestDistance) = (star, edge);
            }
        }
        return (best, bestDistance);
    }
}
