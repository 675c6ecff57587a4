using System.Numerics;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

// What each kind of object brings along for the placing of names: where its name may stand, how far it reaches, and whether it is bright.
public partial class CaptionsScript
{
    /// <summary>Points from an object's rim to the middle of its name, and the share of its size that comes on top: at most as much again.</summary>
    private const float AbsoluteOffset = 18;
    private const float RelativeOffset = 0.1f;
    private const float MeteorOffset = 35;

    // Of the picture's height: the Sun outshines what is next to it.
    private const float LeastSunOffset = 0.034f;

    // In diameters of the Sun, and as a share of half the picture's height.
    private const float CoronaReach = 1.2f, LowestSunName = 0.86f;

    // By so many magnitudes a planet is always brighter than the faintest star that is noticed.
    private const float PlanetOverFaintest = 0.5f;

    /// <summary>Magnitude of the faintest star that is noticed in this picture.</summary>
    private float _faintest;

    private CaptionAnchor AnchorOf(SkyObject obj, Vector2 onScreen, IViewer viewer, double jd)
    {
        var place = Flat(onScreen);
        if (obj is not (SolarObject or DeepSpaceObject))
            return obj switch
            {
                Star star => new(place, viewer.PixelSize(obj, jd) / 2, new(_usualOffset), star.Magnitude, Object: obj),
                Constellation figure => AnchorOf(figure, place, viewer),
                _ => new(place, 0, new(MeteorOffset * Utils.PixelScale(0))),
            };

        var size = viewer.PixelSize(obj, jd);
        if (obj is DeepSpaceObject dso)
            return AnchorOf(dso, place, size, viewer);
        var offset = OffsetBySize(viewer, obj, size);
        var magnitude = MagnitudeOf((SolarObject)obj, viewer);
        if ((obj is not SunSolarObject && obj != _objects!.Moon) || SkyBehind.Atmosphere is not { Totality: > 0 and var totality })
            return new(place, size / 2, new(offset), magnitude, Parent: obj is SolarObject { IsMoon: true } moon ? moon.Parent(jd) : null, Object: obj);

        // Beside the corona, as long as the picture has room for that.
        var corona = Math.Min(CoronaReach * size, (LowestSunName * _half.Y) - (AbsoluteOffset * Utils.PixelScale(0)));
        return new(place, float.Lerp(size / 2, Math.Max(size / 2, corona), totality),
            new(Math.Max(offset, float.Lerp(offset, corona + (AbsoluteOffset * Utils.PixelScale(0)), totality))), magnitude);
    }

    /// <summary>As it is seen: a planet can always be found, and those that everybody knows call for their names in any light.</summary>
    private float MagnitudeOf(SolarObject body, IViewer viewer)
    {
        var magnitude = (viewer as ISkyCamera)?.Magnitude(body) ?? float.PositiveInfinity;
        if (CaptionRank.IsSought(body))
            return Math.Min(magnitude, CaptionRank.BrightStar);
        return body is { Type: SkyObjectType.Planet, IsMoon: false } ? Math.Min(magnitude, _faintest - PlanetOverFaintest) : magnitude;
    }

    /// <summary>From the middle of an object to that of a name below it.</summary>
    /// <param name="viewer">The one who looks.</param>
    /// <param name="obj">The object.</param>
    /// <param name="size">Pixels across.</param>
    private static float OffsetBySize(IViewer viewer, SkyObject obj, float size)
    {
        var fromRim = AbsoluteOffset * Utils.PixelScale(0);
        var offset = (size / 2) + fromRim + Math.Min(RelativeOffset * size, fromRim);
        return obj is SunSolarObject ? Math.Max(offset, LeastSunOffset * viewer.UniversalHeight) : offset;
    }

    /// <summary>All lights in view that are large or look like something that is named, with names or without.</summary>
    private void AddLights(IViewer viewer, INavigator navigator)
    {
        var (least, faintest) = (CaptionPlaces.Large * Utils.PixelScale(0), CaptionRank.BrightStar);
        foreach (var name in _sorted)
            faintest = Math.Max(faintest, name.Beside.Magnitude + CaptionAnchor.Alike);
        var (jd, toCamera) = (_timeData!.Jd, QuaternionD.Conjugate(viewer.Rotation));
        for (var i = 0; i < _solarScript?.SceneObjects.Count; i++)
        {
            if (_solarScript.SceneObjects[i] is not { SceneObject.Active: true, SolarObject: var body } || viewer.PixelSize(body, jd) is var size && size < 1)
                continue;
            if ((size >= least || MagnitudeOf(body, viewer) <= faintest) && HasSomethingToName(body, viewer, navigator)
                && Project(toCamera * body.GetDirection(viewer, jd, navigator), viewer.Tan) is { Z: > 0 } place)
                _places.AddLight(AnchorOf(body, new(place.X, place.Y), viewer, jd), CaptionRank.IsSought(body));
            if (body is CometSolarObject comet && comet.MayTailBeVisible(jd))
                AddTail(comet, viewer, navigator, jd);
        }
        AddPaintings(viewer, toCamera, jd);
        if (_starsScript == null)
            return;
        FindStars(viewer, _starsScript, _starObjects.AsSpan(0, CountStars(_starsScript, faintest, least)));
        if (_starsScript.Doubles is { } doubles)
            FindCompanions(doubles, _starsScript, toCamera, viewer.Tan);
        if (_starsScript.Deep is { } deep)
            FindDeepStars(deep, _starsScript, faintest - CaptionAnchor.Alike, toCamera, viewer.Tan);
    }

    private void FindDeepStars(DeepStarMesh deep, NxProStarsScript field, float faintest, QuaternionD toCamera, double tan)
    {
        foreach (ref readonly var star in deep.Stars)
        {
            if (star.Magnitude > faintest || !field.IsNoticed(star.Magnitude))
                break;
            if (Project(toCamera * (Vector3D)star.Direction, tan) is { Z: > 0 } place)
                _places.AddDeepStar(Flat(new(place.X, place.Y)), StarSize.Diameter(field.Shine(star.Magnitude).Radius) / 2, star.Magnitude);
        }
    }

    /// <summary>It streams away from the Sun, grows wider on its way, and can be seen for most of that.</summary>
    private void AddTail(CometSolarObject comet, IViewer viewer, INavigator navigator, double jd)
    {
        const float SeenShare = 0.7f, Widening = 0.12f;
        var (place, fromSun) = (comet.GetPosition(jd, navigator), comet.GetPosition(jd, Vector3D.Zero));
        comet.GetComaParameters(jd, navigator, viewer, fromSun.Length, out _, out var length);
        var sight = (place - viewer.Position).Normalized;
        var away = fromSun.Normalized;
        var end = place + ((away - (sight * Vector3D.Dot(away, sight))).Normalized * (SeenShare * length));
        var toCamera = QuaternionD.Conjugate(viewer.Rotation);
        var (from, to) = (Project(toCamera * sight, viewer.Tan), Project(toCamera * (end - viewer.Position).Normalized, viewer.Tan));
        if (from.Z <= 0 || to.Z <= 0)
            return;
        var (head, way) = (Flat(new(from.X, from.Y)), Flat(new(to.X - from.X, to.Y - from.Y)));

        // No letter fits between two of the pieces.
        var step = SpaceAroundSelectedCaption * Utils.PixelScale(0);
        var reach = Math.Min(way.Length(), 2 * _half.Length());
        for (var at = step; at < reach; at += step)
            _places.Tails.Add(new(head + (way / way.Length() * at), Widening * at, default, Parent: comet));
    }

    /// <summary>Of stars that have names: these leave them free, however faint they are.</summary>
    private void FindCompanions(DoubleStarMesh doubles, NxProStarsScript field, QuaternionD toCamera, double tan)
    {
        for (var i = 0; i < doubles.Count; i++)
            if (doubles.Companion(i) is ({ } star, var direction, var magnitude) && _captions.ContainsKey(Hash(star)) && field.IsNoticed(magnitude)
                && Project(toCamera * (Vector3D)direction, tan) is { Z: > 0 } place)
                _places.AddLight(new(Flat(new(place.X, place.Y)), StarSize.Diameter(field.Shine(magnitude).Radius) / 2, default, magnitude, Parent: star),
                    isSought: false);
    }

    /// <summary>Thousands where faint ones count, so each takes a few products.</summary>
    private void FindStars(IViewer viewer, NxProStarsScript field, ReadOnlySpan<(Star Star, Vector3 Direction)> stars)
    {
        // Stars that are so alike are equally large, in magnitudes.
        const float Step = 0.05f;
        var scale = _half.Y / (float)viewer.Tan;
        var (along, over) = ((Vector3)(viewer.Rotation * new Vector3D(-_across.X, -_across.Y, 0)), (Vector3)(viewer.Rotation * new Vector3D(_up.X, _up.Y, 0)));
        var (forward, cosine) = ((Vector3)viewer.Forward, Math.Max((float)new ViewCone(viewer).Cosine, 0.01f));
        var (magnitude, rim) = (float.NegativeInfinity, 0f);
        foreach (ref readonly var it in stars)
        {
            var depth = Vector3.Dot(forward, it.Direction);
            if (depth <= cosine)
                continue;
            if (MathF.Floor(it.Star.Magnitude / Step) * Step is var like && like != magnitude)
                (magnitude, rim) = (like, StarSize.Diameter(field.Shine(like).Radius) / 2);
            var place = new Vector2(Vector3.Dot(along, it.Direction), Vector3.Dot(over, it.Direction)) * (scale / depth);
            _places.AddStar(new(place, rim, default, it.Star.Magnitude));
        }
    }

    /// <summary>How many stars are noticed and are either so bright or so large. They are sorted by their light.</summary>
    /// <param name="field">Draws them.</param>
    /// <param name="magnitude">Of the faintest one.</param>
    /// <param name="size">Pixels across.</param>
    private int CountStars(NxProStarsScript field, float magnitude, float size)
    {
        var (bright, faint) = (0, _starObjects.Length);
        while (bright < faint)
        {
            var middle = (bright + faint) / 2;
            var star = _starObjects[middle].Object;
            if ((star.Magnitude <= magnitude || StarSize.Diameter(field.Shine(star.Magnitude).Radius) >= size) && field.IsNoticed(star))
                bright = middle + 1;
            else
                faint = middle;
        }
        return bright;
    }
}
