using System.Numerics;

namespace Ostrel.Sky;

// What one sees where somebody clicks. Each kind of light is offered from where its drawing keeps it.
public sealed partial class SelectionScript
{
    // Points. Smaller ones are dots that nobody finds.
    private const float LeastNebula = 2;

    // Beside its card the chosen object is meant from so many points, unless a body or a figure is.
    private const float BesideCard = 32;

    // The share of its brightness from which a figure is seen.
    private const float LeastFigure = 0.1f;

    private static float Scale => Utils.PixelScale(0);

    /// <param name="x">Pixels from the lower left corner, like y.</param>
    /// <param name="y">Upwards.</param>
    /// <param name="searchRadiusMultiplier">How many times farther than a click it reaches.</param>
    public SkyObject? ObjectByScreenPosition(float x, float y, float searchRadiusMultiplier)
    {
        if (SkyCoreBase.Viewer is not { } viewer || _objects == null || _timeData == null)
            return null;
        var place = new Vector2(x, y) - (new Vector2(SkyScreen.Width, SkyScreen.Height) / 2);
        var click = new SkyClick(place, Scale, searchRadiusMultiplier);
        OfferBodies(click, viewer);
        OfferSatellites(click, viewer);
        OfferStars(click, viewer, place);
        OfferStarsOfFigures(click);
        OfferNebulae(click, viewer);
        OfferFigures(click, viewer);
        return _infoState is { IsInfoMode: true, SkyObject: { } shown } ? BesideItsCard(shown, click.Meant, place) : click.Meant;
    }

    private SkyObject BesideItsCard(SkyObject shown, SkyObject? meant, Vector2 place)
    {
        if (meant == null || meant == SelectedObject)
            return shown;
        return meant is Star or DeepSpaceObject && SelectedObject is { } selected && PlaceOf(selected) is (var middle, > 0)
            && Vector2.Distance(place, middle) < BesideCard * Scale ? shown : meant;
    }

    private void OfferBodies(SkyClick click, IViewer viewer)
    {
        var lights = new List<(SolarObject Body, Vector2 Middle, float Half, float Depth, bool IsDisc)>();
        foreach (var body in _objects!.SolarObjects())
            if (IsThing(body) && viewer.IsVisible(body, _timeData!.Jd) && HalfSize(body) is > 0 and var half
                && PlaceOf(body) is (var middle, > 0 and var depth))
                lights.Add((body, middle, half, depth, viewer.GlobeSize(body, _timeData.Jd) > body.MinAllowablePixelSize()));
        foreach (var (body, middle, half, depth, _) in lights.Where(static light => light.IsDisc).OrderBy(static light => light.Depth))
            click.OfferDisc(body, middle, half, depth);
        foreach (var (body, middle, half, depth, _) in lights.Where(static light => !light.IsDisc))
            click.OfferLight(body, middle, half, depth);
    }

    /// <summary>The ground isn't drawn, and hides nothing: as a body it would lie over half of what is down. And a total eclipse is the Sun's.</summary>
    private bool IsThing(SolarObject body) =>
        body.IsSelectable && body != _objects!.Earth && !(body == _objects.Moon && SkyBehind.Atmosphere is { ShowsCorona: true });

    private void OfferSatellites(SkyClick click, IViewer viewer)
    {
        foreach (var satellite in SatellitesScript?.Seen ?? [])
            if (PlaceOf(satellite) is (var middle, > 0 and var depth))
                click.OfferLight(satellite, middle, Math.Max(HalfSize(satellite), StarlikePoint.Diameter(satellite, viewer, _timeData!.Jd) / 2), depth);
    }

    // The meshes know where all stars are. An object is made of one only when it is the nearest so far.
    private void OfferStars(SkyClick click, IViewer viewer, Vector2 place)
    {
        if (StarsScript is not { IsRunning: true } field)
            return;
        var direction = (Vector3)MathEx.ScreenCenteredToWorldPoint(new(place.X, place.Y, 1), viewer.Rotation, viewer.Tan).Normalized;
        var near = (click.Reach + StarSize.MaxRadius) * 2 * (float)viewer.Tan / SkyScreen.Height;
        for (var buffer = 0; buffer < field.StarMeshes.Length; buffer++)
        {
            if (field.StarMeshes[buffer] is not { } mesh || !field.Stars[buffer].SceneObject.ActiveInHierarchy)
                continue;
            var places = mesh.Positions;
            var lights = mesh.Normals;
            var count = field.Count(buffer);
            for (var i = 0; i < count; i++)
            {
                if (Vector3.DistanceSquared(places[4 * i], direction) > near * near || !field.IsNoticed(lights[4 * i].Z))
                    continue;
                var (radius, shine) = field.Shine(lights[4 * i].Z);
                var (middle, half) = ((Vector2)viewer.WorldToScreenCenteredPoint(places[4 * i]), StarSize.Diameter(radius) / 2);
                if (!click.Prefers(middle, half, shine: shine))
                    continue;
                if (field.GetStar(buffer, i) is { } star)
                    click.Take(star, middle, half, shine);
                else
                    Log.Error($"no star corresponds to point in buffer {buffer} offset {i}");
            }
        }
    }

    private void OfferStarsOfFigures(SkyClick click)
    {
        foreach (var figure in ConstellationsScript?.StarGraphs.Values.Where(static figure => figure.AreStarsSeen) ?? [])
            foreach (var star in figure.GetStars() ?? [])
                if (PlaceOf(star) is (var middle, > 0 and var depth))
                    click.OfferLight(star, middle, StarSize.Diameter(StarSize.MinRadius) / 2, depth);
    }

    private void OfferNebulae(SkyClick click, IViewer viewer)
    {
        // There are thousands, most of them far out of view.
        var cone = new ViewCone(viewer);
        foreach (var obj in _objects!.SkyObjects(SkyObjectType.DeepSpace))
            if (obj is DeepSpaceObject nebula && cone.Meets(nebula.Direction, ViewCone.ReachOf(nebula)) && DSOScript.HasComeOut(nebula)
                && viewer.IsVisible(nebula, _timeData!.Jd) && HalfSize(nebula) is var half && half >= LeastNebula * Scale
                && PlaceOf(nebula) is (var middle, > 0))
                click.OfferNebula(nebula, middle, half);
    }

    private void OfferFigures(SkyClick click, IViewer viewer)
    {
        if (ConstellationsScript is not { IsRunning: true } figures)
            return;
        foreach (var figure in figures.Shown)
            if (figure.ScaleBrightness(viewer.UniversalFieldOfView) >= LeastFigure && PlaceOf(figure) is (var middle, > 0))
                click.OfferFigure(figure, middle, HalfSize(figure));
    }

    private float HalfSize(SkyObject obj) => SkyCoreBase.Viewer!.PixelSize(obj, _timeData!.Jd) / 2;

    private (Vector2 Middle, float Depth) PlaceOf(SkyObject obj) =>
        CalcObjectScreenPositionAndDepth(obj) is var (place, depth) ? (new(place.X, place.Y), depth) : default;
}
