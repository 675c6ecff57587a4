using System.Numerics;
using Ostrel.Sky;
using Light = Ostrel.Tests.SeenLights.Light;

namespace Ostrel.Tests;

/// <summary>Reads the names of a view as somebody does who doesn't know the sky.</summary>
internal sealed class NameFaults(RunningSky sky)
{
    public const string Misleads = "nearer to another object", Jumps = "changes sides unforced", Covers = "covers a light", OnStar = "a region's on a star",
        Missing = "missing with room for it", Nameless = "a drawn figure without its name", Flickers = "goes and comes back", Buried = "under a control";

    public static readonly string[] Kinds = [Misleads, Covers, OnStar, Jumps, Flickers, Missing, Nameless, Buried];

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
    private readonly SeenLights _lights = new(sky);
    private readonly List<(Vector2 Middle, Vector2 Half)> _controls = [], _letters = [];
    private readonly Dictionary<SkyObject, (Vector2 Away, int Side)> _before = [];
    private readonly Dictionary<SkyObject, (int Frame, bool IsForced, bool IsGone)> _going = [];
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
            // The mark shows whose name the chosen one is, and that is always there, even where all places around are taken.
            var (own, isChosen) = (_lights.Of(name.CaptionedObject), name.CaptionedObject == sky.Selected);
            var isRegion = own.Object is Constellation or Meteor;
            if (!isChosen && !isRegion && Nearer(name.Room, own, Unnoticed) is { } other)
                yield return (Misleads, $"{name.Text} by {other.Object.Name}");
            if (Covered(name.Room, own, -Unnoticed) is { } covered && (!isChosen || Places(own, name.Room.Half).Any(room => Covered(room, own, Spare) == null)))
                yield return (own.Object is Constellation or DeepSpaceObject ? OnStar : Covers, $"{name.Text} over {covered.Object.Name}");
            if (IsBuried(_controls, name.Room, -Unnoticed) && (!isChosen
                || Places(own, name.Room.Half).Any(room => !IsBuried(_controls, room, Spare) && Covered(room, own, Spare) == null)))
                yield return (Buried, name.Text);
        }
        foreach (var light in _lights.All)
            if (SeenLights.IsKnownByName(light.Object) && _names.TrueForAll(name => name.CaptionedObject != light.Object) && HasRoom(light))
                yield return (Missing, $"{light.Object.Name}");
        foreach (var (figure, graph) in SceneObject.FindAny<ConstellationsScript>()!.StarGraphs)
            if (graph.TargetVisibility && figure.ScaleBrightness(sky.Viewer.UniversalFieldOfView) > 0 && IsInView(graph)
                && _names.TrueForAll(name => name.CaptionedObject != figure))
                yield return (Nameless, $"{figure.Name}");
    }

    /// <summary>In each frame of a motion.</summary>
    public IEnumerable<(string Kind, string What)> Moving()
    {
        Look();
        _frame++;
        foreach (var name in _names)
        {
            var obj = name.CaptionedObject;
            if (obj is Constellation or Meteor)
                continue;
            var (own, (middle, half)) = (_lights.Of(obj), name.Room);
            var hadPlace = _before.TryGetValue(obj, out var before);

            // What grows out of the picture takes its rim along.
            var wasFree = hadPlace && (2 * own.Rim < Half.Y || IsInside(own.Place + before.Away, 0.85f))
                && IsFree((own.Place + before.Away, half), own, name);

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
                _going[obj] = going with { IsGone = true, IsForced = going.IsForced || _lights.IsHidden(obj) || sky.Viewer.PixelSize(obj, sky.Time.Jd) == 0 };
    }

    private void Look()
    {
        _rooms.Clear();
        _names.Clear();
        SceneObject.FindAll(_rooms);
        _rooms.RemoveAll(static name => !name.SceneObject.Active);
        _names.AddRange(_rooms.Where(static name => name.BaseAlpha * name.ScreenPosAlphaMultiplier >= 0.05f));
        _controls.Clear();
        SceneObject.FindAny<CaptionsScript>()!.FindControls?.Invoke(_controls);
        _letters.Clear();
        SceneObject.FindAny<WorldSideLabels>()!.FindRooms(_letters);
        _lights.Look(_rooms.Select(static name => name.CaptionedObject));
    }

    private Light? Nearer((Vector2, Vector2) room, Light own, float by, bool inDoubt = false)
    {
        var gap = Gap(room, own) - (by * Scale);
        foreach (var light in _lights.All)
            if ((light.IsNamed || SeenLights.IsKnownByName(light.Object) || _lights.LooksLike(light, own, inDoubt)) && SeenLights.IsOther(light, own)
                && !IsNamelessMoon(light, own) && Gap(room, light) < gap + SeenLights.Shared(light, own))
                return light;
        return null;
    }

    /// <summary>Among its moons the planet's name tells what they all are, as long as the nearest one has none of its own.</summary>
    private bool IsNamelessMoon(Light light, Light own) =>
        !light.IsNamed && light.Object is SolarObject { IsMoon: true } moon && moon.Parent(sky.Time.Jd) == own.Object;

    private Light? Covered((Vector2, Vector2) room, Light own, float margin, bool inDoubt = false)
    {
        foreach (var light in _lights.All)
            if ((light.IsBright || _lights.LooksLike(light, own, inDoubt)) && SeenLights.IsOther(light, own) && Gap(room, light) < margin * Scale)
                return light;
        return null;
    }

    /// <summary>Two thirds of its stars stand over the horizon and well within the picture.</summary>
    private bool IsInView(NxProStarGraph figure) => figure.GetStars() is { } stars && 3 * stars.Count(star => (Vector3)sky.OnScreen(star) is { Z: > 0 } place
        && IsInside(new(place.X, place.Y), 0.85f) && star.GetAltitude(sky.Time.Jd, sky.Core.Navigator) > 0) >= 2 * stars.Count;

    /// <summary>Below it, above it or on one of its sides.</summary>
    private bool HasRoom(Light light)
    {
        if (!IsInside(light.Place, 0.75f) || (sky.Selected != null && Vector2.Distance((Vector2)sky.OnScreen(sky.Selected), light.Place) < Mark * Scale))
            return false;

        // In a large window letters grow with the picture.
        var line = _rooms.Select(static name => name.Room.Half.Y).DefaultIfEmpty(HalfLine * Scale).Min();
        var half = new Vector2(HalfLetter * Title(light.Object).Sum(static letter => letter < Ideographs ? 1 : 2), HalfLine) * (line / HalfLine);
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
            && Gap(room, new(chosen, (Vector2)sky.OnScreen(chosen), 0, 0, false, true)) < (Mark + Spare) * Scale)
            return false;

        // What has set makes room for the letters of the horizon.
        if (own.Object.GetAltitude(sky.Time.Jd, sky.Core.Navigator) < 0 && IsBuried(_letters, room, Spare))
            return false;
        return !IsBuried(_controls, room, Spare) && Covered(room, own, Spare, inDoubt: true) == null && Nearer(room, own, -Spare, inDoubt: true) == null;
    }

    private static bool IsBuried(List<(Vector2 Middle, Vector2 Half)> under, (Vector2 Middle, Vector2 Half) room, float margin)
    {
        foreach (var (middle, half) in under)
            if (Vector2.Abs(middle - room.Middle) - half - room.Half is var apart && Math.Max(apart.X, apart.Y) < margin * Scale)
                return true;
        return false;
    }

    private static string Title(SkyObject obj) => ServiceInitializer.Instance<ISkyObjectsInfoProvider>().GetShortTitle(obj) ?? obj.Name ?? "";

    private static bool IsInside(Vector2 place, float share) => Vector2.Abs(place) / Half is var at && Math.Max(at.X, at.Y) < share;

    private static float Gap((Vector2 Middle, Vector2 Half) room, Light light) =>
        Vector2.Max(Vector2.Abs(light.Place - room.Middle) - room.Half, default).Length() - light.Rim;
}
