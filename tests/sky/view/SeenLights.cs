using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>All lights of a view as the eye takes them: where they stand, how far they reach, and how bright they are drawn.</summary>
internal sealed class SeenLights(RunningSky sky)
{
    // Points. A light that looks at least so large is bright; two that are nearer together are one for the eye; a spread light that is larger is a region.
    private const float Bright = 11, OneForTheEye = 3, Region = 60;

    // By that share of the larger one: what is smaller is lost beside it.
    private const float AsLarge = 0.6f;

    // A light that is drawn at least so bright, measured by another, looks like that one. A name may keep off fainter ones too: up to that many magnitudes.
    private const float AsBright = 0.4f, InDoubt = 1.3f;

    // Points: nor does it have to cover one that is so large, whatever it belongs to.
    private const float LargeInDoubt = 8.5f;

    // A cluster, a nebula or a constellation looks like stars up to this magnitude.
    private const float LikeRegion = 2.6f, DoubtOfRegion = 2.8f;

    // Of the light of its magnitude a planet always has so much that it can be found.
    private const float LeastOfPlanet = 0.6f;

    private readonly List<Light> _all = [];
    private (Star Star, Vector3D Way)[]? _stars;

    private static float Scale => Utils.PixelScale(0);
    private static Vector2 Half => new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;

    public IReadOnlyList<Light> All => _all;

    /// <param name="named">What has names: these count however faint they are.</param>
    public void Look(IEnumerable<SkyObject> named)
    {
        _all.Clear();
        foreach (var body in SceneObject.FindAny<SolarScript>()!.SceneObjects.OrderByDescending(body => Size(body.SolarObject)))
            if (body.SceneObject.Active && (!body.IsPoint || StarlikePoint.IsSeen(body.SolarObject, sky.Viewer)) && !IsHidden(body.SolarObject))
                Add(body.SolarObject);
        var field = SceneObject.FindAny<NxProStarsScript>()!;
        _stars ??= [.. sky.Objects.SkyObjects<Star>(SkyObjectType.Star).OrderBy(static star => star.Magnitude).Select(static star => (star, star.Direction))];

        // What reaches into the corners of the picture is in view.
        var (forward, corner) = (sky.Viewer.Forward, new Vector2(Half.X / Half.Y, 1).Length() * 1.15 * sky.Viewer.Tan);
        var cosine = 1 / Math.Sqrt(1 + (corner * corner));
        foreach (var (star, way) in _stars)
        {
            if (!field.IsNoticed(star) && field.ContainedInMesh(star))
                break;
            if (Vector3D.Dot(way, forward) > cosine && field.IsNoticed(star))
                Add(star);
        }
        foreach (var obj in named)
            if (_all.FindIndex(light => light.Object == obj) is >= 0 and var at)
                _all[at] = _all[at] with { IsNamed = true };
            else if (obj is not Constellation && !(obj is DeepSpaceObject && Size(obj) > Region * Scale))
                _all.Add(Of(obj));
    }

    /// <summary>Also of what shines through a larger one. A constellation has its name anywhere in it, and reaches nowhere itself.</summary>
    public Light Of(SkyObject obj) => _all.Find(light => light.Object == obj)
        ?? new(obj, (Vector2)sky.OnScreen(obj), obj is Constellation ? 0 : Size(obj) / 2, Shine(obj), false, true);

    /// <summary>The Moon stands before it, in its true size.</summary>
    public bool IsHidden(SkyObject obj)
    {
        var (moon, from) = (sky.Objects.Moon!, sky.Viewer.Position);
        var way = moon.GetPosition(sky.Time.Jd, sky.Core.Navigator) - from;
        return obj != moon && Vector3D.Angle(way, obj.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator)) < moon.Radius / way.Length;
    }

    public static bool IsKnownByName(SkyObject obj) => obj is Star { Magnitude: <= 1.5f } or PlanetSolarObject { Id: <= 6 or 31 };

    /// <summary>Whether somebody who doesn't know the sky may take the one for the other.</summary>
    /// <param name="light">The one that somebody may point at.</param>
    /// <param name="own">The one whose name it is.</param>
    /// <param name="inDoubt">Also where some would say no.</param>
    public bool LooksLike(Light light, Light own, bool inDoubt)
    {
        if (inDoubt && 2 * light.Rim >= LargeInDoubt * Scale)
            return true;
        if (own.Object is Constellation or DeepSpaceObject)
            return IsKnownByName(light.Object) || (light.Object is Star star && star.Magnitude <= (inDoubt ? DoubtOfRegion : LikeRegion));
        return light.Shine >= AsBright * own.Shine || (inDoubt && sky.Viewer.Magnitude(light.Object) <= sky.Viewer.Magnitude(own.Object) + InDoubt);
    }

    /// <summary>What lies in a cluster or before a disc is a part of it.</summary>
    public static bool IsOther(Light light, Light own) =>
        light.Object != own.Object
            && (Vector2.Distance(light.Place, own.Place) > OneForTheEye * Scale || !AreAlike(light, own))
            && (light.Rim > AsLarge * own.Rim || Vector2.Distance(light.Place, own.Place) > own.Rim);

    /// <summary>Lights that shine into each other have no rims between them: there one goes by the middles, and sees a length in them.</summary>
    public static float Shared(Light light, Light own) => AreAlike(light, own) && Vector2.Distance(light.Place, own.Place) < Math.Max(light.Rim, own.Rim)
        ? own.Rim - light.Rim - (OneForTheEye * Scale) : 0;

    private static bool AreAlike(Light one, Light other) => Math.Min(one.Rim, other.Rim) >= AsLarge * Math.Max(one.Rim, other.Rim);

    private float Size(SkyObject obj) => sky.Viewer.PixelSize(obj, sky.Time.Jd);

    private void Add(SkyObject obj)
    {
        var (place, rim) = (sky.OnScreen(obj), Size(obj) / 2);
        if (place.Z <= 0 || rim <= 0.5f || Vector2.Abs((Vector2)place) / Half is var at && Math.Max(at.X, at.Y) > 1.1f)
            return;

        // What stands before or behind a disc is no light of its own.
        foreach (var light in _all)
            if (light.IsBright && Vector2.Distance(light.Place, (Vector2)place) < light.Rim)
                return;
        _all.Add(new(obj, (Vector2)place, rim, Shine(obj), IsKnownByName(obj) || 2 * rim >= Bright * Scale, false));
    }

    /// <summary>Its area. Of a point that is smaller than the least that is drawn, a part of that is left. Nobody takes a haze for a star.</summary>
    private float Shine(SkyObject obj)
    {
        if (obj is not (Star or SolarObject))
            return 0;
        var size = Size(obj);
        if (obj is SolarObject body && sky.Viewer.GlobeSize(body, sky.Time.Jd) == size)
            return size * size;
        var light = SceneObject.FindAny<NxProStarsScript>()!.Shine(sky.Viewer.Magnitude(obj)).Light;
        return size * size * (obj is PlanetSolarObject { IsMoon: false } ? Math.Max(light, LeastOfPlanet) : light);
    }

    /// <param name="Object">What shines.</param>
    /// <param name="Place">Pixels from the middle of the picture.</param>
    /// <param name="Rim">Pixels from there to where it ends for the eye.</param>
    /// <param name="Shine">All the light that is drawn.</param>
    /// <param name="IsBright">Large, or known to everybody by its name.</param>
    /// <param name="IsNamed">It has a name in the picture.</param>
    public sealed record Light(SkyObject Object, Vector2 Place, float Rim, float Shine, bool IsBright, bool IsNamed);
}
