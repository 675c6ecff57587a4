using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Clicks on all that is seen in many skies of the whole program, by night and by day: how many of them mean something else.</summary>
internal sealed class ClicksBench(RunningSky sky)
{
    // Points.
    private const float Beside = 4, OneForTheEye = 3, Finger = 10, FarFromAll = 16, MiddleOfFigure = 32;

    private const int Nights = 300, Days = 100, PlacesInEmptySky = 30, Told = 5;

    private readonly SelectionScript _selection = SceneObject.FindAny<SelectionScript>()!;
    private readonly CaptionsScript _names = SceneObject.FindAny<CaptionsScript>()!;
    private readonly NxProStarsScript _field = SceneObject.FindAny<NxProStarsScript>()!;
    private readonly SeenLights _seen = new(sky);
    private readonly List<Light> _lights = [], _nebulae = [], _figures = [];
    private readonly List<(Vector2 Middle, Vector2 Half)> _rooms = [];
    private readonly Dictionary<string, Tally> _tallies = [];

    private static float Scale => Utils.PixelScale(0);
    private static Vector2 Half => new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;

    public static void Run()
    {
        using var stage = new Stage(1280, 800) { IsBlind = true };
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        if (!stage.StepUntil(static () => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20))
            throw new InvalidOperationException("the program doesn't start");
        stage.Step(120);
        var bench = new ClicksBench(new(stage));
        for (var i = 0; i < Nights + Days; i++)
            bench.Click(new(i), isDay: i >= Nights);
        bench.Tell("stars and bodies, on their middles", 0.001);
        bench.Tell("stars and bodies, 4 points beside them", 0.01);
        bench.Tell("nebulae", 0.01);
        bench.Tell("empty sky at night", 0.001);
        bench.Tell("blue sky", 0.001);
    }

    private void Click(Random chance, bool isDay)
    {
        var view = Show(chance, isDay);
        Look();
        foreach (var light in _lights)
        {
            var (sin, cos) = MathF.SinCos(chance.NextSingle() * MathF.Tau);
            Try("stars and bodies, on their middles", light, light.Place, view);
            Try("stars and bodies, 4 points beside them", light, light.Place + (new Vector2(cos, sin) * Beside * Scale), view);
        }
        foreach (var nebula in _nebulae)
            Try("nebulae", nebula, nebula.Place, view);
        for (var i = 0; i < PlacesInEmptySky; i++)
        {
            var at = new Vector2((2 * chance.NextSingle()) - 1, (2 * chance.NextSingle()) - 1) * Half;
            if (!_lights.Concat(_nebulae).Any(light => light.From(at) < FarFromAll * Scale))
                Try(isDay ? "blue sky" : "empty sky at night", null, at, view);
        }
    }

    /// <summary>Another place, moment and view, often with a planet, a bright star or a nebula near its middle.</summary>
    private string Show(Random chance, bool isDay)
    {
        SkyObject? target;
        do
        {
            sky.Core.LocationProvider.CurrentLocation = new(chance.Next(-55, 66), chance.Next(-180, 180), 10, "UTC", Location.Type.User);
            (sky.Time.NowMode, sky.Time.JdSpeed) = (false, 0);
            sky.Core.TimeProvider.Jd = 2461360 + (18 * chance.NextDouble());
            sky.Stage.Step();
            target = chance.Next(5) switch
            {
                0 => sky.Planet(chance.GetItems([31, 31, 1, 2, 4, 5, 6, 7, 8], 1)[0]),
                1 => Any(sky.Objects.SkyObjects<Star>(SkyObjectType.Star).Where(static star => star.Magnitude < 2.5f)),
                2 => Any(sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Where(static nebula => nebula.Magnitude < 7)),
                _ => null,
            };
        }
        while ((isDay ? Altitude(sky.Objects.Sun!) < 5 : Altitude(sky.Objects.Sun!) > chance.Next(-12, 0)) || (target != null && Altitude(target) < 4));

        var field = (float)(0.5 * Math.Pow(180, chance.NextDouble()));
        var azimuth = target == null ? chance.Next(360) : SkyUtils.Azimuth(Way(target), sky.Core.Navigator.LookRotation(sky.Time.Jd));
        var altitude = target == null ? chance.Next(5, 75) : Altitude(target);
        azimuth += (chance.NextDouble() - 0.5) * 0.4 * field;
        altitude = Math.Clamp(altitude + ((chance.NextDouble() - 0.5) * 0.3 * field), -10, 85);
        for (var i = 0; i < 10; i++)
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Look(azimuth, altitude);
            sky.Stage.Step(1, 0.25);
        }
        var place = sky.Core.LocationProvider.CurrentLocation;
        return FormattableString.Invariant(
            $"JD {sky.Time.Jd:0.000}, {place.Latitude} {place.Longitude}, azimuth {azimuth:0.0}, altitude {altitude:0.0}, field {field:0.0}");

        T Any<T>(IEnumerable<T> all) where T : SkyObject =>
            all.OrderBy(static one => one.Id).ToArray() is var sorted ? sorted[chance.Next(sorted.Length)] : null!;
        Vector3D Way(SkyObject obj) => obj.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);
        double Altitude(SkyObject obj) => SkyUtils.Altitude(Way(obj), sky.Core.Navigator.Up(sky.Time.Jd));
    }

    /// <summary>Finds all that is drawn, and where a click means a name or a button.</summary>
    private void Look()
    {
        _lights.Clear();
        _seen.Look([]);
        _lights.AddRange(_seen.All.Where(static light => light.Object is SolarObject).Select(static light => new Light(light.Object, light.Place, light.Rim)));
        foreach (var satellite in SceneObject.FindAny<SatellitesScript>()!.Seen)
            Add(_lights, satellite);
        var bodies = _lights.ToArray();
        for (var mesh = 0; mesh < _field.StarMeshes.Length; mesh++)
            for (var i = 0; i < _field.Count(mesh); i++)
                if (_field.IsNoticed(_field.StarMeshes[mesh]!.Normals[4 * i].Z)
                    && sky.Viewer.WorldToScreenCenteredPoint(_field.StarMeshes[mesh]!.Positions[4 * i]) is { Z: > 0 } place
                    && !bodies.Any(body => body.From((Vector2)place) < 0) && IsInPicture((Vector2)place, FarFromAll * Scale)
                    && _field.GetStar(mesh, i) is { } star)
                    _lights.Add(new(star, (Vector2)place, StarSize.Diameter(_field.Shine(_field.StarMeshes[mesh]!.Normals[4 * i].Z).Radius) / 2));

        _nebulae.Clear();
        foreach (var nebula in sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace))
            if (DSOScript.HasComeOut(nebula) && sky.Viewer.IsVisible(nebula, sky.Time.Jd) && sky.Viewer.PixelSize(nebula, sky.Time.Jd) >= 6 * Scale)
                Add(_nebulae, nebula);
        _figures.Clear();
        foreach (var figure in SceneObject.FindAny<ConstellationsScript>()!.Shown)
            Add(_figures, figure);

        _rooms.Clear();
        _names.FindControls?.Invoke(_rooms);
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        _rooms.AddRange(names.Where(static name => name.SceneObject.Active).Select(static name => name.Room));
    }

    private void Add(List<Light> to, SkyObject obj)
    {
        if (sky.OnScreen(obj) is { Z: > 0 } place)
            to.Add(new(obj, (Vector2)place, sky.Viewer.PixelSize(obj, sky.Time.Jd) / 2));
    }

    /// <param name="kind">Of what is clicked.</param>
    /// <param name="meant">None where there is nothing.</param>
    /// <param name="at">Pixels from the middle.</param>
    /// <param name="view">To find it again.</param>
    private void Try(string kind, Light? meant, Vector2 at, string view)
    {
        if (!IsInPicture(at) || _rooms.Any(room => Vector2.Abs(room.Middle - at) - room.Half is var apart && Math.Max(apart.X, apart.Y) < 0))
            return;
        var (x, y) = (at.X + Half.X, at.Y + Half.Y);
        var chosen = _selection.ObjectCaptionByScreenPosition(x, y) ?? _selection.ObjectByScreenPosition(x, y);
        if (!_tallies.TryGetValue(kind, out var tally))
            _tallies[kind] = tally = new();
        tally.Tried++;
        if (IsRight(meant, chosen, at))
            return;
        tally.Wrong++;
        if (tally.Examples.Count < Told)
            tally.Examples.Add($"{Name(meant?.Object)} gives {Name(chosen)} at {x:0} {y:0}: {view}");

        static string Name(SkyObject? obj) => obj == null ? "nothing" : $"{obj.Type} {obj.Id} {obj.Name}";
    }

    private bool IsRight(Light? meant, SkyObject? chosen, Vector2 at)
    {
        if (chosen == null)
            return meant == null;
        if (meant == null)
            return _figures.Any(figure => figure.Object.IsEqualTo(chosen) && Vector2.Distance(figure.Place, at) < MiddleOfFigure * Scale);
        if (meant.Object.IsEqualTo(chosen))
            return true;

        // Nobody can tell two lights in one, and beside one light another may be nearer. A nebula that is full of stars has one nearly everywhere.
        if (meant.Object is DeepSpaceObject)
            return _lights.Any(light => light.Object.IsEqualTo(chosen) && light.From(at) < Finger * Scale)
                || _nebulae.Any(nebula => nebula.Object.IsEqualTo(chosen) && nebula.From(at) < 0);
        return _lights.Any(light => light.Object.IsEqualTo(chosen) && (light.From(at) < 0 || Vector2.Distance(light.Place, meant.Place) < OneForTheEye * Scale
            || Vector2.Distance(light.Place, at) < Vector2.Distance(meant.Place, at)));
    }

    private void Tell(string kind, double most)
    {
        var tally = _tallies[kind];
        Console.WriteLine($"  {kind}: {tally.Wrong} of {tally.Tried} clicks are wrong (limit {Math.Floor(most * tally.Tried)})");
        foreach (var example in tally.Examples)
            Console.WriteLine($"    {example}");
    }

    private static bool IsInPicture(Vector2 at, float margin = 0) => Math.Abs(at.X) < Half.X + margin && Math.Abs(at.Y) < Half.Y + margin;

    private sealed class Tally
    {
        public int Tried { get; set; }
        public int Wrong { get; set; }
        public List<string> Examples { get; } = [];
    }

    /// <param name="Object">What is seen.</param>
    /// <param name="Place">Pixels from the middle of the picture.</param>
    /// <param name="Rim">Pixels from there to where it ends for the eye.</param>
    private sealed record Light(SkyObject Object, Vector2 Place, float Rim)
    {
        /// <summary>Pixels between a place and its rim, negative inside.</summary>
        public float From(Vector2 at) => Vector2.Distance(Place, at) - Rim;
    }
}
