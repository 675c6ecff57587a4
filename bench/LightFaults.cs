using System.Numerics;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Compares what a view shows with what one sees outside.</summary>
internal sealed class LightFaults(RunningSky sky)
{
    public const string Dark = "darker than its sky", Drowned = "stars in a bright sky", Band = "Milky Way in a bright sky",
        Shines = "shines through the ground", BrightGround = "ground brighter than sky", Missing = "missing", Ball = "Moon's night too bright";

    public static readonly string[] Kinds = [Dark, Drowned, Band, Shines, BrightGround, Missing, Ball];

    // Levels of grey: what the eye notices on an even ground, and what it surely does.
    private const float Unnoticed = 8, Plain = 22;

    // What the light of the Earth may add to the night of a crescent, and by how much the day there outshines it.
    private const float Ashen = 35, Lit = 90;

    // Magnitudes, for observers and nights differ.
    private const double Doubt = 1.3;

    // What has set may stand out by so much of what it did above, unless all of it is clearly darker.
    private const float ThroughGround = 0.65f, AsBright = 0.8f;

    // Pixels to where the glow of the brightest stars ends, and beside the horizon those of its line.
    private const float Spread = 14, Line = 4;

    // The cosine to which the edges of a wide view don't stretch a disc out of its measure.
    private const double Round = 0.9;

    private static readonly int[] _bodies = [31, 1, 2, 4, 5, 6, 7, 8];

    private (SkyObject Object, double Magnitude, Vector3D Way)[]? _stars;

    private LightViews _view = null!;

    /// <summary>The stars, the brightest first.</summary>
    private (SkyObject Object, double Magnitude, Vector3D Way)[] Known => _stars ??= [.. sky.Objects.SkyObjects<Star>(SkyObjectType.Star)
        .Select(static star => ((SkyObject)star, (double)star.Magnitude, star.Direction)).OrderBy(static star => star.Item2)];

    private double Jd => sky.Time.Jd;
    private INavigator Navigator => sky.Core.Navigator;
    private static Vector2 Half => new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;

    public IEnumerable<(string Kind, string What)> Find(LightViews view)
    {
        _view = view;
        var picture = Other(static () => { });
        var (sun, moon) = (sky.Objects.Sun!, sky.Objects.Moon!);
        var all = _bodies.Select(id => (SolarObject)sky.Planet(id)).Prepend(sun).Where(IsInView).ToArray();
        var (sunHeight, moonHeight) = (Height(Way(sun)), Height(Way(moon)));
        var isEclipse = SkyUtils.Angle(Way(sun), Way(moon)) < 1;
        foreach (var body in all)
            if (!(isEclipse && body == moon) && RimsBrighter(picture, body, isEclipse) is { } rims)
                yield return (Dark, rims);

        if (!isEclipse && all.Contains(moon) && moonHeight > 3 && CrescentFault(picture, moon, sun) is { } ball)
            yield return (Ball, ball);

        // In the night of a total eclipse and of the lamps of towns nothing here knows what is seen.
        if (!isEclipse)
        {
            var phase = double.RadiansToDegrees(moon.UnsignedPhaseAngle(sun, Jd, Navigator));
            foreach (var fault in Stars(picture, way => SkyLight.FaintestStar(sunHeight, Moonlight(way)), all))
                yield return fault;
            if (sky.Viewer.UniversalFieldOfView > 15 && BandFault(picture, way => SkyLight.BandLeft(sunHeight, Moonlight(way))) is { } band)
                yield return band;

            double Moonlight(Vector3D way) => SkyLight.Moonlight(phase, moonHeight, Height(way), SkyUtils.Angle(way, Way(moon)));
        }
        foreach (var fault in Ground(picture, all))
            yield return fault;
    }

    /// <summary>The air lies before everything, so all of a disc is at least as bright as the sky beside it.</summary>
    private string? RimsBrighter(LightPicture picture, SolarObject body, bool isEclipse)
    {
        var (place, radius) = ((Vector2)sky.OnScreen(body), sky.Viewer.GlobeSize(body, Jd) / 2);
        if (radius < 1.5f || Vector3D.Dot(Way(body), sky.Viewer.Forward) < Round || (body != sky.Objects.Moon && IsBehindMoon(place, radius))
            || (body != sky.Objects.Sun && !Clear(sky.Objects.Sun!, place)))
            return null;
        var (wrong, worst, sides) = (0, 0f, 32);
        for (var i = 0; i < sides; i++)
        {
            // The rings of Saturn are no sky.
            var beside = (body.Id == 6 ? 2.6f : 1.15f, body.Id == 6 ? 3 : 1.5f);
            var turn = (float)i / sides;

            // A crescent is thin, and outshines its own glow.
            var isMoon = body == sky.Objects.Moon;
            var inside = Levels(turn, 0.5f, isMoon ? 0.98f : 0.85f);
            var outside = Levels(turn, beside.Item1 + (1.5f / radius), beside.Item2 + (3 / radius));
            if (inside.Count == 0 || outside.Count == 0
                || LightPicture.Median(outside) - (isMoon ? inside.Max() : LightPicture.Median(inside)) is not (> Unnoticed and var by))
                continue;
            (wrong, worst) = (wrong + 1, Math.Max(worst, by));
        }
        return wrong > sides / 8 ? FormattableString.Invariant($"{body.Name} {2 * radius:0} px by {worst:0} levels on {wrong}/{sides} sides") : null;

        List<float> Levels(float turn, float from, float to)
        {
            var levels = new List<float>();
            for (var i = 0; i < 5; i++)
            {
                var at = place + LightPicture.Way(turn, radius * float.Lerp(from, to, i / 4f));
                if (picture.Has(at) && Height(at) > Line * sky.Viewer.UniversalFieldOfView / sky.Viewer.UniversalHeight && !(isEclipse && IsBehindMoon(at, 2)))
                    levels.Add(picture.Level(at));
            }
            return levels;
        }
    }

    /// <summary>The light of a crescent dazzles beside its night, which stays hardly brighter than the sky on that side.</summary>
    private string? CrescentFault(LightPicture picture, SolarObject moon, SolarObject sun)
    {
        var (place, radius) = ((Vector2)sky.OnScreen(moon), sky.Viewer.GlobeSize(moon, Jd) / 2);
        if (radius < 5 || moon.Illumination(sun, Jd, Navigator) is < 0.03 or > 0.45 || Vector3D.Dot(Way(moon), sky.Viewer.Forward) < Round)
            return null;
        var (way, toSun) = (Way(moon), Way(sun));
        var aside = (toSun - (way * Vector3D.Dot(toSun, way))).Normalized;
        var onScreen = (Vector2)sky.Viewer.WorldToScreenCenteredPoint((way + (aside * 1e-4)).Normalized) - place;
        var turn = MathF.Atan2(onScreen.Y, onScreen.X) / MathF.Tau;
        var (day, night, beside) = (Levels(0, 0.7f, 1), Levels(0.5f, 0.2f, 0.8f), Levels(0.5f, 1.3f + (2 / radius), 1.8f + (2 / radius)));
        if (day.Length == 0 || night.Length == 0 || beside.Length == 0)
            return null;
        var (bright, dark, air) = (day.Max(), LightPicture.Median(night), LightPicture.Median(beside));
        return dark - air > Ashen || bright - dark < Math.Min(Lit, (255 - dark) / 2)
            ? FormattableString.Invariant($"{2 * radius:0} px, lit {bright:0}, night {dark:0}, sky {air:0}") : null;

        float[] Levels(float side, float from, float to) => [.. Enumerable.Range(0, 35)
            .Select(i => place + LightPicture.Way(turn + side + ((i % 5) - 2) / 40f, radius * float.Lerp(from, to, i / 34f)))
            .Where(at => picture.Has(at)).Select(picture.Level)];
    }

    /// <summary>None that the light of the sky takes, and all that stand out well.</summary>
    private IEnumerable<(string Kind, string What)> Stars(LightPicture picture, Func<Vector3D, double> faintestAt, SolarObject[] bodies)
    {
        var field = sky.Viewer.UniversalFieldOfView;
        var gain = Math.Max(5 * Math.Log10(60 / field), 0);
        var (seen, example, missing) = (0, "", default(string));
        var lights = new List<Vector2>();
        foreach (var (star, magnitude, way) in Known.TakeWhile(star => star.Magnitude < gain + 7))
        {
            if (Vector3D.Dot(way, sky.Viewer.Forward) < 0.3 || (Vector2)sky.Viewer.WorldToScreenCenteredPoint(way) is var place && !picture.Has(place, 12))
                continue;

            // Beside a brighter light nothing can be told.
            var isAlone = lights.TrueForAll(light => Vector2.Distance(light, place) > 14) && bodies.All(body => Clear(body, place));
            lights.Add(place);
            if (!isAlone || Height(way) < 3)
                continue;
            var (excess, faintest) = (picture.Excess(place), faintestAt(way));
            if (magnitude > faintest + gain + Doubt && excess > Plain && seen++ == 0)
                example = FormattableString.Invariant($"{star.Name} {magnitude:0.0} where {faintest + gain:0.0} is the last");
            if (magnitude < faintest - 2.5 - Doubt && magnitude < 3 && Math.Max(excess, picture.Excess(place, Spread)) < Unnoticed)
                missing ??= FormattableString.Invariant($"{star.Name} {magnitude:0.0}");
        }
        if (seen > 2)
            yield return (Drowned, $"{seen}, as {example}");
        if (missing != null)
            yield return (Missing, missing);
    }

    /// <summary>What the band adds to the sky, measured by what it adds without the air.</summary>
    private (string Kind, string What)? BandFault(LightPicture picture, Func<Vector3D, double> left)
    {
        var (band, air) = (sky.Settings.MilkyWayBrightness, sky.Settings.AtmosphereVisible);
        var usual = band.Value;
        var without = Other(() => band.Value = 0);
        var nightWithout = Other(() => air.Value = false);
        var night = Other(() => band.Value = usual);
        Other(() => air.Value = true);

        // The screen shows the differences of light by this power; and nights differ.
        const double Gamma = 1 / 2.2, Clear = 1.15;
        var (worst, cell) = ((Over: 0f, Seen: 0f, Night: 0f, Share: 0f), Half / 12);
        for (var i = 0; i < 24 * 24; i++)
        {
            var corner = (new Vector2(i % 24, i / 24) * cell) - Half;
            if (Height(corner) < 5 || Height(corner + cell) < 5)
                continue;

            // Large enough to be a part of the band and not one of its stars.
            var places = Enumerable.Range(0, 100).Select(j => corner + (cell * new Vector2((j % 10) + 0.5f, (j / 10) + 0.5f) / 10)).ToArray();
            var seen = LightPicture.Median(places.Select(at => picture.Level(at) - without.Level(at)));
            var byNight = LightPicture.Median(places.Select(at => night.Level(at) - nightWithout.Level(at)));
            var share = (float)(Clear * Math.Pow(left(WayTo(corner + (cell / 2))), Gamma));
            if (Math.Min(seen, byNight) - (byNight * share) is var over && over > worst.Over)
                worst = (over, seen, byNight, share);
        }
        return worst.Over <= Unnoticed ? null
            : (Band, FormattableString.Invariant($"{worst.Seen:0} levels, {worst.Night:0} by night, {worst.Share:0.00} of them left"));
    }

    private LightPicture Other(Action change)
    {
        change();
        _view.Rest();

        // Whoever looks without a lens sees no spots of light in it.
        if (SceneObject.FindAny<Flares>()?.SceneObject.Get<MeshRenderer>() is { Enabled: true } spots)
        {
            spots.Enabled = false;
            _view.Rest();
        }
        return new(sky.Stage);
    }

    /// <summary>What has set looks fainter than it would above, and the ground isn't brighter than the sky over it.</summary>
    private IEnumerable<(string Kind, string What)> Ground(LightPicture picture, SolarObject[] bodies)
    {
        var set = Known.TakeWhile(static star => star.Magnitude < 4).Select(static star => (star.Object, star.Way, Size: 0f))
            .Concat(bodies.Select(body => ((SkyObject)body, Way(body), sky.Viewer.GlobeSize(body, Jd))))
            .Where(light => Height(light.Item2) < -1 && Vector3D.Dot(light.Item2, sky.Viewer.Forward) > 0.3)
            .Select(light => (light.Item1, Place: (Vector2)sky.Viewer.WorldToScreenCenteredPoint(light.Item2), Reach: Spread + light.Item3))
            .Where(light => picture.Has(light.Place, 12)).ToArray();
        if (set.Length > 0)
        {
            var free = Other(() => sky.Settings.Horizon.Value = false);

            // Not the first picture: a globe may have got finer maps since.
            var through = Other(() => sky.Settings.Horizon.Value = true);
            foreach (var (obj, place, reach) in set)
                if (free.Excess(place, reach) is > 40 and var whole && through.Excess(place, reach) is var seen && seen > whole * ThroughGround
                    && through.Level(place) > free.Level(place) * AsBright)
                {
                    yield return (Shines, FormattableString.Invariant($"{obj.Name} {seen:0} of {whole:0}"));
                    break;
                }
        }
        var (above, below) = (new List<float>(), new List<float>());
        for (var x = -0.95f; x < 1; x += 0.1f)
            for (var y = -0.98f; y < 1; y += 0.02f)
            {
                var place = new Vector2(x, y) * Half;
                var height = Height(place) / Math.Min(sky.Viewer.UniversalFieldOfView, 60);
                if (Math.Abs(height) is > 0.02 and < 0.1 && bodies.All(body => Clear(body, place)))
                    (height > 0 ? above : below).Add(picture.Level(place));
            }
        if (above.Count > 10 && below.Count > 10 && LightPicture.Median(below) - LightPicture.Median(above) is > Unnoticed and var by)
            yield return (BrightGround, FormattableString.Invariant($"by {by:0} levels"));
    }

    private bool Clear(SolarObject body, Vector2 place) =>
        Vector2.Distance((Vector2)sky.OnScreen(body), place) > (sky.Viewer.GlobeSize(body, Jd) * 1.5f) + (body.Id == 31 || body == sky.Objects.Sun ? 60 : 20);

    private bool IsBehindMoon(Vector2 place, float reach) =>
        Vector2.Distance((Vector2)sky.OnScreen(sky.Objects.Moon!), place) < (sky.Viewer.GlobeSize(sky.Objects.Moon!, Jd) / 2) + reach;

    private bool IsInView(SolarObject body)
    {
        var radius = sky.Viewer.GlobeSize(body, Jd) / 2;
        var over = Vector2.Abs((Vector2)sky.OnScreen(body)) - Half;
        return Vector3D.Dot(Way(body), sky.Viewer.Forward) > 0.1 && over.X < radius && over.Y < radius;
    }

    private Vector3D Way(SkyObject obj) => obj.GetDirection(sky.Viewer, Jd, Navigator);
    private double Height(Vector3D way) => SkyUtils.Altitude(way, Navigator.Up(Jd));

    private double Height(Vector2 place) => Height(WayTo(place));

    private Vector3D WayTo(Vector2 place)
    {
        var perPixel = 2 * sky.Viewer.UniversalTan / Math.Max(SkyScreen.Width, SkyScreen.Height);
        return sky.Viewer.Rotation * new Vector3D(place.X * perPixel, place.Y * perPixel, 1).Normalized;
    }
}
