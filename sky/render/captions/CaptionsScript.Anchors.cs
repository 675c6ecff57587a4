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

    /// <summary>
    /// Points across: what looks at least so large is bright. At 60 degrees these are the stars of the second magnitude, and through a telescope
    /// the moons of Jupiter too. What everybody looks for by its name counts as bright in the dusk as well.
    /// </summary>
    private const float BrightLight = 11;

    // Points across, from which on a nebula or a cluster is a region.
    private const float Region = 60;

    private CaptionAnchor AnchorOf(SkyObject obj, Vector2 onScreen, IViewer viewer, double jd)
    {
        var place = Flat(onScreen);
        if (obj is not (SolarObject or DeepSpaceObject))
            return obj.type switch
            {
                SkyObjectType.Star => new(place, viewer.PixelSize(obj, jd) / 2, _usualOffset),
                SkyObjectType.MeteorShower => new(place, 0, MeteorOffset * Utils.PixelScale(0)),

                // All that lies in a constellation is nearer to its name than the constellation ends.
                _ => new(place, float.PositiveInfinity, _usualOffset, IsRegion: true, CaptionSide.Inside),
            };

        var size = viewer.PixelSize(obj, jd);
        var offset = OffsetBySize(viewer, obj, size);
        if (obj is DeepSpaceObject dso)
            return new(place, size / 2, offset, size > Region * Utils.PixelScale(0), DSOScript.IsHeld(dso) && IsNorthUp(dso, viewer)
                ? CaptionSide.Above : CaptionSide.Below);
        if ((obj is not SunSolarObject && obj != _objects!.Moon) || SkyBehind.Atmosphere is not { Totality: > 0 and var totality })
            return new(place, size / 2, offset);

        // Beside the corona, as long as the picture has room for that.
        var corona = Math.Min(CoronaReach * size, (LowestSunName * _half.Y) - (AbsoluteOffset * Utils.PixelScale(0)));
        return new(place, float.Lerp(size / 2, Math.Max(size / 2, corona), totality),
            Math.Max(offset, float.Lerp(offset, corona + (AbsoluteOffset * Utils.PixelScale(0)), totality)));
    }

    /// <summary>Then the neighbour in the south is below it.</summary>
    private bool IsNorthUp(DeepSpaceObject dso, IViewer viewer) =>
        QuaternionD.Conjugate(viewer.Rotation) * SkyUtils.RaDecToWorld(dso.ra, dso.dec + 90) is var north && (north.x * _up.X) + (north.y * _up.Y) > 0;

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

    /// <summary>All bright lights in view, with names or without.</summary>
    private void AddLights(IViewer viewer, INavigator navigator)
    {
        var (least, jd, toCamera) = (BrightLight * Utils.PixelScale(0), _timeData!.Jd, QuaternionD.Conjugate(viewer.Rotation));
        for (var i = 0; i < _solarScript?.sceneObjects.Count; i++)
            if (_solarScript.sceneObjects[i] is { SceneObject.Active: true, solarObject: var body }
                && CaptionRank.IsSought(body) is var isSought && viewer.PixelSize(body, jd) >= (isSought ? 1 : least)
                && HasSomethingToName(body, viewer, navigator)
                && Project(toCamera * body.GetDirection(viewer, jd, navigator), viewer.Tan) is { Z: > 0 } place)
                _places.AddLight(AnchorOf(body, new(place.X, place.Y), viewer, jd), isSought);
        if (_starsScript == null)
            return;
        var cosine = new ViewCone(viewer).Cosine;
        foreach (var (star, direction) in _starObjects.AsSpan(0, CountBright(_starsScript, least)))
            if (Vector3D.Dot(viewer.Forward, direction) > cosine && Project(toCamera * direction, viewer.Tan) is { Z: > 0 } place
                && AnchorOf(star, new(place.X, place.Y), viewer, jd) is { Rim: > 0 } light)
                _places.AddLight(light, CaptionRank.IsSought(star));
    }

    /// <summary>Stars are sorted by their light.</summary>
    private int CountBright(NxProStarsScript field, float least)
    {
        var (bright, faint) = (0, _starObjects.Length);
        while (bright < faint)
        {
            var middle = (bright + faint) / 2;
            var star = _starObjects[middle].Object;
            if ((CaptionRank.IsSought(star) || StarSize.Diameter(field.Shine(star.magnitude).Radius) >= least) && field.IsNoticed(star))
                bright = middle + 1;
            else
                faint = middle;
        }
        return bright;
    }
}
