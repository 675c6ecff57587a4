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
    private const float Bright = 11, OneForTheEye = 3, Region = 60;

    // By that share of the larger one: what is smaller is lost beside it.
    private const float AsLarge = 0.6f;

    // Points that the eye doesn't notice, and those that a place must have to spare to be called free.
    private const float Unnoticed = 1, Spare = 4, BetweenNames = 10;

    // Points: of a letter and of a line, each half.
    private const float HalfLetter = 4.6f, HalfLine = 9, Mark = 30;

    // These and all after them are twice as wide.
    private const char Ideographs = '\u2e80';

    // Frames in which nobody sees why a name went and came back.
    private const int Blink = 45;

    // Those that are seen, and all: one that only just comes has its room already.
    private readonly List<SkyObjectCaption> _names = [], _rooms = [];
    private readonly List<Light> _lights = [];
    private readonly Dictionary<SkyObject, (Vector2 Away, int Side)> _before = [];
    private readonly Dictionary<SkyObject, (int Frame, bool IsForced, bool IsGone)> _going = [];
    private Star[]? _stars;
    private int _frame;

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

            // The mark shows whose name the chosen one is, and that is always there, even where all places around are taken.
            var isChosen = name.CaptionedObject == sky.Selected;
            if (!isChosen && Nearer(name.Room, own, Unnoticed) is { } other)
                yield return (Misleads, $"{name.Text} by {other.Object.name}");
            if (Covered(name.Room, own, -Unnoticed) is { } covered && (!isChosen || Places(own, name.Room.Half).Any(room => Covered(room, own, Spare) == null)))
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
        _frame++;
        foreach (var name in _names)
        {
            var obj = name.CaptionedObject;
            if (LightOf(obj) is not { } own)
                continue;
            var (middle, half) = name.Room;
            var hadPlace = _before.TryGetValue(obj, out var before);
            var wasFree = hadPlace && IsFree((own.Place + before.Away, half), own, name);

            // While it comes, it has its icon not yet.
            if (name.BaseAlpha < 1)
            {
                if (hadPlace && IsInside(own.Place, 0.7f))
                    _going[obj] = (_frame, !wasFree, false);
                _before.Remove(obj);
                continue;
            }
            var away = middle - own.Place;
            var side = Math.Abs(away.X) > half.X ? Math.Sign(away.X) : 2 * Math.Sign(away.Y);
            if (wasFree && before.Side != side)
                yield return (Jumps, $"{name.Text} {before.Away:0} > {away:0}");
            _before[obj] = (away, side);

            // It is right that a name makes room for the Moon that passes, and comes back when that has gone on.
            if (_going.Remove(obj, out var going) && going.IsGone && (!going.IsForced || _frame - going.Frame < Blink))
                yield return (Flickers, name.Text);
        }
        foreach (var (obj, going) in _going)
            if (_names.TrueForAll(name => name.CaptionedObject != obj))
                _going[obj] = going with { IsGone = true, IsForced = going.IsForced || IsHidden(obj) || sky.Viewer.PixelSize(obj, sky.Time.Jd) == 0 };
    }

    private void Look()
    {
        _rooms.Clear();
        _names.Clear();
        _lights.Clear();
        SceneObject.FindAll(_rooms);
        _rooms.RemoveAll(static name => !name.SceneObject.Active);
        _names.AddRange(_rooms.Where(static name => name.BaseAlpha * name.ScreenPosAlphaMultiplier >= 0.05f));
        foreach (var body in SceneObject.FindAny<SolarScript>()!.sceneObjects.OrderByDescending(body => sky.Viewer.PixelSize(body.solarObject, sky.Time.Jd)))
            if (body.SceneObject.Active && (!body.IsPoint || StarlikePoint.IsSeen(body.solarObject, sky.Viewer)) && !IsHidden(body.solarObject))
                Add(body.solarObject);
        var field = SceneObject.FindAny<NoctovaPro.NxProStarsScript>()!;
        _stars ??= [.. sky.Objects.SkyObjects<Star>(SkyObjectType.Star).OrderBy(static star => star.magnitude)];
        foreach (var star in _stars)
        {
            if (!IsKnownByName(star) && sky.Viewer.PixelSize(star, sky.Time.Jd) < Bright * Scale && field.ContainedInMesh(star))
                break;
            if (field.IsNoticed(star))
                Add(star);
        }
        foreach (var name in _rooms)
            if (name.CaptionedObject is not Constellation && !(name.CaptionedObject is DeepSpaceObject dso
                && sky.Viewer.PixelSize(dso, sky.Time.Jd) > Region * Scale)
                && !_lights.Exists(light => light.Object == name.CaptionedObject))
                Add(name.CaptionedObject, isNamed: true);
    }

    private void Add(SkyObject obj, bool isNamed = false)
    {
        var (place, rim) = (sky.OnScreen(obj), sky.Viewer.PixelSize(obj, sky.Time.Jd) / 2);
        var isBright = 2 * rim >= (IsKnownByName(obj) ? 1 : Bright * Scale);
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
            if (IsOther(light, own) && Gap(room, light) < gap + Shared(light, own))
                return light;
        return null;
    }

    /// <summary>Lights that shine into each other have no rims between them: there one goes by the middles, and sees a length in them.</summary>
    private static float Shared(Light light, Light own) => AreAlike(light, own) && Vector2.Distance(light.Place, own.Place) < Math.Max(light.Rim, own.Rim)
        ? own.Rim - light.Rim - (OneForTheEye * Scale) : 0;

    private Light? Covered((Vector2, Vector2) room, Light own, float margin)
    {
        foreach (var light in _lights)
            if (light.IsBright && IsOther(light, own) && Gap(room, light) < margin * Scale)
                return light;
        return null;
    }

    /// <summary>What lies in a cluster or before a disc is a part of it.</summary>
    private static bool IsOther(Light light, Light own) =>
        light.Object != own.Object
            && (Vector2.Distance(light.Place, own.Place) > OneForTheEye * Scale || !AreAlike(light, own))
            && (light.Rim > AsLarge * own.Rim || Vector2.Distance(light.Place, own.Place) > own.Rim);

    private static bool AreAlike(Light one, Light other) => Math.Min(one.Rim, other.Rim) >= AsLarge * Math.Max(one.Rim, other.Rim);

    /// <summary>The Moon stands before it, in its true size.</summary>
    private bool IsHidden(SkyObject obj)
    {
        var (moon, from) = (sky.Objects.Moon!, sky.Viewer.Position);
        var way = moon.GetPosition(sky.Time.Jd, sky.Core.Navigator) - from;
        return obj != moon && Vector3D.Angle(way, obj.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator)) < moon.Radius / way.magnitude;
    }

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
        return Places(light, half).Any(room => IsFree(room, light, null));
    }

    private static IEnumerable<(Vector2 Middle, Vector2 Half)> Places(Light light, Vector2 half)
    {
        var away = light.Rim + (18 * Scale);
        return new Vector2[] { new(0, -away), new(0, away), new(away + half.X - half.Y, 0), new(half.Y - away - half.X, 0) }
            .Select(way => (light.Place + way, half));
    }

    /// <summary>Clearly, and for nobody else's use.</summary>
    private bool IsFree((Vector2 Middle, Vector2 Half) room, Light own, SkyObjectCaption? name)
    {
        foreach (var other in _rooms)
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
