using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>Reads the names of a view as somebody does who doesn't know the sky.</summary>
internal sealed class NameFaults(RunningSky sky)
{
    public const string Misleads = "nearer to another object", Jumps = "changes sides unforced", Covers = "covers a bright light",
        Missing = "missing with room for it",
        Flickers = "goes and comes back";

    public static readonly string[] Kinds = [Misleads, Jumps, Covers, Missing, Flickers];

    // Points. A light that looks at least so large is bright; two that are nearer together are one for the eye; a spread light that is larger is a region.
    private const float Bright = 11, OneForTheEye = 6, Region = 60;

    // By that share of the larger one: what is smaller is lost beside it.
    private const float AsLarge = 0.7f;

    // Points that the eye doesn't notice, and those that a place must have to spare to be called free.
    private const float Unnoticed = 1, Spare = 4, BetweenNames = 10;

    // Points: of a letter and of a line, each half.
    private const float HalfLetter = 4.6f, HalfLine = 9, Mark = 30;

    // These and all after them are twice as wide.
    private const char Ideographs = '\u2e80';

    private readonly List<SkyObjectCaption> _names = [];
    private readonly List<Light> _lights = [];
    private readonly Dictionary<SkyObject, (Vector2 Away, int Side)> _before = [];
    private readonly Dictionary<SkyObject, bool> _gone = [];
    private Star[]? _stars;

    public int Names => _names.Count;

    private static float Scale => Utils.PixelScale(0);
    private static Vector2 Half => new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;

    /// <summary>After all names have had time to find their places.</summary>
    public IEnumerable<(string Kind, string What)> AtRest()
    {
        Look();
        foreach (var name in _names)
        {
            if (LightOf(name.CaptionedObject) is not { } own)
                continue;
            if (Nearer(name.Room, own, Unnoticed) is { } other)
                yield return (Misleads, $"{name.Text} by {other.Object.name}");
            if (Covered(name.Room, own, -Unnoticed) is { } covered)
                yield return (Covers, $"{name.Text} over {covered.Object.name}");
        }
        foreach (var light in _lights)
            if (IsKnownByName(light.Object) && _names.TrueForAll(name => name.CaptionedObject != light.Object) && HasRoom(light))
                yield return (Missing, $"{light.Object.name}");
    }

    /// <summary>In each frame of a motion.</summary>
    public IEnumerable<(string Kind, string What)> Moving()
    {
        Look();
        foreach (var name in _names)
        {
            // While it comes, it has its icon not yet.
            if (LightOf(name.CaptionedObject) is not { } own || name.BaseAlpha < 1)
                continue;
            var (middle, half) = name.Room;
            var away = middle - own.Place;
            var side = Math.Abs(away.X) > half.X ? Math.Sign(away.X) : 2 * Math.Sign(away.Y);
            if (_before.TryGetValue(name.CaptionedObject, out var before) && before.Side != side && IsFree((own.Place + before.Away, half), own, name))
                yield return (Jumps, $"{name.Text} {before.Away:0} > {away:0}");
            _before[name.CaptionedObject] = (away, side);
            if (_gone.GetValueOrDefault(name.CaptionedObject))
                yield return (Flickers, name.Text);
            _gone[name.CaptionedObject] = false;
        }
        foreach (var obj in _before.Keys)
            if (_names.TrueForAll(name => name.CaptionedObject != obj))
            {
                _before.Remove(obj);
                _gone[obj] = IsInside((Vector2)sky.OnScreen(obj), 0.7f);
            }
    }

    private void Look()
    {
        _names.Clear();
        SceneObject.FindAll(_names);
        _names.RemoveAll(static name => !name.SceneObject.Active || name.BaseAlpha * name.ScreenPosAlphaMultiplier < 0.05f);
        _lights.Clear();
        foreach (var body in SceneObject.FindAny<SolarScript>()!.sceneObjects)
            if (body.SceneObject.Active && (!body.IsPoint || StarlikePoint.IsSeen(body.solarObject, sky.Viewer)))
                Add(body.solarObject);
        _lights.Sort(static (a, b) => b.Rim.CompareTo(a.Rim));
        var field = SceneObject.FindAny<NoctovaPro.NxProStarsScript>()!;
        _stars ??= [.. sky.Objects.SkyObjects<Star>(SkyObjectType.Star).OrderBy(static star => star.magnitude)];
        foreach (var star in _stars)
        {
            if (sky.Viewer.PixelSize(star, sky.Time.Jd) is var size && size < Bright * Scale && field.ContainedInMesh(star))
                break;
            if (field.IsNoticed(star))
                Add(star);
        }
        foreach (var name in _names)
            if (name.CaptionedObject is not Constellation && !(name.CaptionedObject is DeepSpaceObject dso
                && sky.Viewer.PixelSize(dso, sky.Time.Jd) > Region * Scale)
                && !_lights.Exists(light => light.Object == name.CaptionedObject))
                Add(name.CaptionedObject, isNamed: true);
    }

    private void Add(SkyObject obj, bool isNamed = false)
    {
        var (place, rim) = (sky.OnScreen(obj), sky.Viewer.PixelSize(obj, sky.Time.Jd) / 2);
        var isBright = 2 * rim >= Bright * Scale;
        if (place.z <= 0 || !(isBright || isNamed) || !IsInside((Vector2)place, 1.1f))
            return;

        // What stands before or behind a disc is no light of its own.
        foreach (var light in _lights)
            if (!isNamed && Vector2.Distance(light.Place, (Vector2)place) < light.Rim)
                return;
        _lights.Add(new(obj, (Vector2)place, rim, isBright));
    }

    /// <summary>Regions have their names anywhere in them.</summary>
    private Light? LightOf(SkyObject obj) => obj is Constellation or Meteor ? null
        : new(obj, (Vector2)sky.OnScreen(obj), sky.Viewer.PixelSize(obj, sky.Time.Jd) / 2, true);

    private Light? Nearer((Vector2, Vector2) room, Light own, float by)
    {
        var gap = Gap(room, own) - (by * Scale);
        foreach (var light in _lights)
            if (IsOther(light, own) && Gap(room, light) < gap)
                return light;
        return null;
    }

    private Light? Covered((Vector2, Vector2) room, Light own, float margin)
    {
        foreach (var light in _lights)
            if (light.IsBright && IsOther(light, own) && Gap(room, light) < margin * Scale)
                return light;
        return null;
    }

    private static bool IsOther(Light light, Light own) =>
        light.Object != own.Object
            && (Vector2.Distance(light.Place, own.Place) > OneForTheEye * Scale || Math.Min(light.Rim, own.Rim) < AsLarge * Math.Max(light.Rim, own.Rim))
            && (own.Object is not DeepSpaceObject || 2 * own.Rim < Region * Scale || Vector2.Distance(light.Place, own.Place) > own.Rim);

    private static bool IsKnownByName(SkyObject obj) => obj is Star { magnitude: <= 1.5f } or PlanetSolarObject { id: <= 6 or 31 };

    /// <summary>Below it, above it or on one of its sides.</summary>
    private bool HasRoom(Light light)
    {
        if (!IsInside(light.Place, 0.75f) || (sky.Selected != null && Vector2.Distance((Vector2)sky.OnScreen(sky.Selected), light.Place) < Mark * Scale))
            return false;
        var half = new Vector2(HalfLetter * Title(light.Object).Sum(static letter => letter < Ideographs ? 1 : 2), HalfLine) * Scale;
        var away = light.Rim + (18 * Scale);

        // Beside the edge of the picture a name goes out of view with its usual place.
        if (!IsInside(light.Place - new Vector2(0, away), 0.85f))
            return false;
        foreach (var way in (ReadOnlySpan<Vector2>)[new(0, -away), new(0, away), new(away + half.X - half.Y, 0), new(half.Y - away - half.X, 0)])
            if (IsFree((light.Place + way, half), light, null))
                return true;
        return false;
    }

    /// <summary>Clearly, and for nobody else's use.</summary>
    private bool IsFree((Vector2 Middle, Vector2 Half) room, Light own, SkyObjectCaption? name)
    {
        foreach (var other in _names)
            if (other != name && other.Room is var (middle, half) && Vector2.Abs(middle - room.Middle) - half - room.Half is var apart
                && Math.Max(apart.X, apart.Y) < (BetweenNames + Spare) * Scale)
                return false;
        if (sky.Selected is { } chosen && chosen != own.Object
            && Gap(room, new(chosen, (Vector2)sky.OnScreen(chosen), 0, false)) < (Mark + Spare) * Scale)
            return false;
        return Covered(room, own, Spare) == null && Nearer(room, own, -Spare) == null;
    }

    private static string Title(SkyObject obj) => ServiceInitializer.Instance<ISkyObjectsInfoProvider>().GetShortTitle(obj) ?? obj.name ?? "";

    private static bool IsInside(Vector2 place, float share) => Vector2.Abs(place) / Half is var at && Math.Max(at.X, at.Y) < share;

    private static float Gap((Vector2 Middle, Vector2 Half) room, Light light) =>
        Vector2.Max(Vector2.Abs(light.Place - room.Middle) - room.Half, default).Length() - light.Rim;

    private sealed record Light(SkyObject Object, Vector2 Place, float Rim, bool IsBright);
}
