using System.Numerics;

namespace Ostrel.Sky;

// Constellations and large nebulae have several places for their names.
public partial class CaptionsScript
{
    // Points across, from which on a nebula or a cluster is a region.
    private const float Region = 60;

    // Where a name may stand in a nebula, in halves of what is seen of that.
    private static readonly Vector2[] _inNebula = [default, new(0, -0.5f), new(0, 0.5f), new(0.5f, 0), new(-0.5f, 0)];

    private static readonly Func<Vector3D, bool> _none = static _ => false;

    private readonly Dictionary<Constellation, (Vector3D[] Directions, Vector2[] OnScreen, bool HasAll)> _placesInFigures = [];

    // All of their stars are in the picture.
    private readonly HashSet<Constellation> _whole = [];
    private readonly Dictionary<Constellation, Vector3[]> _figureStars = [];
    private readonly Dictionary<DeepSpaceObject, (PaintedReach? Reach, Vector3D North, Vector2[] Places)> _nebulae = [];
    private readonly List<DeepSpaceObject> _paintingsInView = [];
    private ConstellationNames? _namePlaces;
    private Func<Vector3D, bool>? _isInPicture;

    /// <summary>In dusk the name of a constellation stands over the ground, and in the same picture as a star of that which is out.</summary>
    private bool IsLostInDusk(Constellation figure, INavigator navigator) => SkyBehind.Atmosphere?.HidesAllOf(figure,
        Vector3D.Dot(_constellationNames.GetValueOrDefault(figure), navigator.Up(_timeData!.Jd)) < 0 ? _none : _isInPicture ??= IsInPicture) == true;

    private bool IsInPicture(Vector3D direction) => SkyCoreBase.Viewer is { } viewer
        && Project(QuaternionD.Conjugate(viewer.Rotation) * direction, viewer.Tan) is { Z: > 0 } at && Math.Abs(at.X) < _half.X && Math.Abs(at.Y) < _half.Y;

    /// <summary>Whether one sees it: zoomed in, figures give way to the stars.</summary>
    private bool IsDrawn(Constellation figure) => _constellationsScript?.ConstellationStarGraph(figure) is { TargetVisibility: true }
        && figure.ScaleBrightness(SkyCoreBase.Viewer?.UniversalFieldOfView ?? 0) > 0;

    private void FindWhole(in CaptionView view)
    {
        _whole.Clear();
        foreach (var (figure, stars) in _figureStars)
        {
            var isWhole = stars.Length > 0;
            for (var i = 0; i < stars.Length && isWhole; i++)
                isWhole = view.Holds(stars[i], 0);
            if (isWhole)
                _whole.Add(figure);
        }
    }

    // The name stays where it has found a place, also when its figure has gone or leaves the picture.
    private bool HasAllPlaces(Constellation figure) => IsDrawn(figure) || _whole.Contains(figure) || SideOf(Hash(figure)) > CaptionSide.Within;

    /// <summary>Those of a figure are looked for when it is first drawn, or seen as a whole.</summary>
    private (Vector3D[] Directions, Vector2[] OnScreen, bool HasAll) PlacesIn(Constellation figure)
    {
        var hasAll = HasAllPlaces(figure);
        if (_placesInFigures.TryGetValue(figure, out var known) && (known.HasAll || !hasAll))
            return known;
        Vector3D[] places = !_constellationNames.TryGetValue(figure, out var usual) ? [figure.Direction]
            : hasAll ? _namePlaces!.PlacesOf(figure, usual, TitleOf(figure).Length) : [usual];
        return _placesInFigures[figure] = (places, new Vector2[places.Length], hasAll);
    }

    /// <summary>Whether a drawn figure reaches so far into the picture that its name has a place there.</summary>
    private bool HoldsPlace(in CaptionView view, Constellation figure)
    {
        if (IsDrawn(figure))
            foreach (var place in PlacesIn(figure).Directions)
                if (view.Holds((Vector3)place, 0))
                    return true;
        return false;
    }

    /// <summary>All that lies in a constellation is nearer to its name than the constellation ends.</summary>
    private CaptionAnchor AnchorOf(Constellation figure, Vector2 place, IViewer viewer)
    {
        var toCamera = QuaternionD.Conjugate(viewer.Rotation);
        if (figure.IsAsterism)
            return AnchorOfAsterism(figure, place, toCamera, viewer.Tan);
        var (directions, onScreen, _) = PlacesIn(figure);
        onScreen[0] = place;

        var (isDrawn, count) = (IsDrawn(figure), HasAllPlaces(figure) ? directions.Length : 1);
        for (var i = 1; i < count; i++)
            onScreen[i] = Project(toCamera * directions[i], viewer.Tan) is { Z: > 0 } at ? Flat(new(at.X, at.Y)) : new(float.MaxValue);
        return new(place, float.PositiveInfinity, new(_usualOffset), IsRegion: true, Usual: CaptionSide.Within, Within: onScreen.AsMemory(0, count),
            IsFigure: isDrawn && count > 1);
    }

    /// <summary>Its name stands between its stars if there is room, and else beside all of them.</summary>
    private CaptionAnchor AnchorOfAsterism(Constellation figure, Vector2 place, QuaternionD toCamera, double tan)
    {
        var (reach, faintest) = (Vector2.Zero, CaptionRank.BrightStar);
        foreach (var id in figure.StarIds ?? [])
            if (_objects!.SkyObject<Star>(SkyObjectType.Star, id) is { } star && Project(toCamera * star.Direction, tan) is { Z: > 0 } at)
                (reach, faintest) = (Vector2.Max(reach, Vector2.Abs(Flat(new(at.X, at.Y)) - place)), Math.Max(faintest, star.Magnitude));

        // However far one zooms in, the name stays in the picture.
        reach = Vector2.Min(reach, new(SkyScreen.Height / 3f));
        return new(place, float.PositiveInfinity, reach + new Vector2(_usualOffset), faintest, IsRegion: true,
            Usual: Math.Min(reach.X, reach.Y) > 2 * _usualOffset ? CaptionSide.Within : CaptionSide.Below);
    }

    /// <summary>Those that somebody may take for the owners of other names. Which these are is looked through with the names.</summary>
    private void FindPaintings(in CaptionView view, IViewer viewer)
    {
        _paintingsInView.Clear();
        foreach (var (dso, direction) in _paintings)
            if (view.Holds(direction, 0) && viewer.PixelSize(dso, _timeData!.Jd) >= CaptionPlaces.Large * Utils.PixelScale(0) && DSOScript.HasComeOut(dso)
                && viewer.IsVisible(dso, _timeData.Jd))
                _paintingsInView.Add(dso);
    }

    private void AddPaintings(IViewer viewer, QuaternionD toCamera, double jd)
    {
        foreach (var dso in _paintingsInView)
            if (Project(toCamera * dso.Direction, viewer.Tan) is { Z: > 0 } place)
                _places.Nebulae.Add(AnchorOf(dso, Flat(new(place.X, place.Y)), viewer.PixelSize(dso, jd), viewer));
    }

    /// <summary>A name stands at the rim of what is painted, or in that when it is large.</summary>
    private CaptionAnchor AnchorOf(DeepSpaceObject dso, Vector2 place, float size, IViewer viewer)
    {
        if (!_nebulae.TryGetValue(dso, out var nebula))
            _nebulae[dso] = nebula =
                (PaintedReach.Of(_infoProvider.GetMainTag(dso)), SkyUtils.RaDecToWorld(dso.Ra, dso.Dec + 90), new Vector2[_inNebula.Length]);
        var toNorth = QuaternionD.Conjugate(viewer.Rotation) * nebula.North;
        var (north, half) = (Flat(new((float)toNorth.X, (float)toNorth.Y)), new Vector2(size / 2));

        // From afar it is a spot as large as the catalogue has it. And of a cluster the stars are seen, wherever its picture ends.
        var region = Region * Utils.PixelScale(0);
        if (nebula.Reach is { } reach && dso.GlobalObjectType != DeepSpaceObject.GlobalType.Cluster)
        {
            // East is on the left when north is up.
            var up = MathF.Atan2(north.X, north.Y);
            var (above, left, below, right) = (reach.At(up), reach.At(up + (MathF.PI / 2)), reach.At(up + MathF.PI), reach.At(up - (MathF.PI / 2)));
            var (painted, share) = (size / 4 * new Vector2(right + left, above + below), Math.Clamp((size / region) - 1, 0, 1));
            place += share * size / 4 * new Vector2(right - left, above - below);
            half = Vector2.Lerp(half, painted, share);
        }
        var fromRim = new Vector2(AbsoluteOffset * Utils.PixelScale(0));
        for (var i = 0; i < _inNebula.Length; i++)
            nebula.Places[i] = place + (half * _inNebula[i]);

        // In a picture that it fills, its rim is out of view.
        var isWide = nebula.Reach != null && dso.GlobalObjectType != DeepSpaceObject.GlobalType.Cluster && half.X + half.Y > _half.Y;

        // The neighbour in the south is below it when north is up.
        return new(place, Math.Max(half.X, half.Y), half + fromRim + Vector2.Min(2 * RelativeOffset * half, fromRim), IsRegion: half.X + half.Y > region,
            Usual: DSOScript.IsHeld(dso) && north.Y > 0 ? CaptionSide.Above : CaptionSide.Below, Object: dso,
            Within: isWide ? nebula.Places : default(ReadOnlyMemory<Vector2>));
    }
}
