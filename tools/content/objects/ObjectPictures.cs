using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using SkiaSharp;
using static Ostrel.Content.GlobeIcon;

namespace Ostrel.Content;

/// <summary>Makes the pictures that stand beside objects and events in lists. Every painter takes any size.</summary>
internal static class ObjectPictures
{
    public const string Planets = "Planets/Main", Moons = "Moons/Main";

    private const int Size = 256;

    // The Earth's core shadow in radii of the Moon, and how dark the half shadow is beside it.
    private const float ShadowRadius = 2.6f, ShadowDepth = 0.55f;
    private const string Icons = "@tabler/icons";

    // The levels of detail with maps of 512, 1024 and 2048 pixels. Moons have no larger one than the second.
    private const string Level = "02.bundle", MoonLevel = "03.bundle", PlanetLevel = "04.bundle";

    private static readonly (string Name, float Longitude)[] _planets = [("Mercury", -30), ("Venus", 0),
        ("Earth", 15), ("Mars", 60), ("Jupiter", -49), ("Uranus", 0), ("Neptune", 15), ("Pluto", 170)];
    private static readonly string[] _moons = ["Moon", "Callisto", "Ganymede", "Europa", "Io", "Iapetus", "Titan", "Rhea",
        "Dione", "Tethys", "Enceladus", "Mimas", "Oberon", "Titania", "Umbriel", "Ariel", "Miranda", "Triton", "Charon"];

    // Half lengths of their axes, colour, roughness.
    private static readonly (string Path, Vector3 Axes, Vector3 Colour, float Roughness)[] _rocks =
    [
        ("Planets/Phobos", new(0.92f, 0.76f, 0.68f), new(0.62f, 0.55f, 0.49f), 0.16f),
        ("Planets/Deimos", new(0.86f, 0.68f, 0.62f), new(0.78f, 0.69f, 0.58f), 0.1f),
        ("Planets/Hyperion", new(0.92f, 0.66f, 0.56f), new(0.82f, 0.71f, 0.58f), 0.24f),
        ("Planets/Larissa", new(0.84f, 0.78f, 0.72f), new(0.55f, 0.55f, 0.57f), 0.13f),
        ("Planets/Proteus", new(0.86f, 0.82f, 0.78f), new(0.50f, 0.50f, 0.53f), 0.11f),
        ("Planets/Nereid", new(0.84f, 0.76f, 0.76f), new(0.66f, 0.66f, 0.68f), 0.13f),
        ("Asteroids/Asteroid_01", new(0.92f, 0.62f, 0.56f), new(0.66f, 0.58f, 0.50f), 0.22f),
        ("Asteroids/Asteroid_02", new(0.80f, 0.74f, 0.66f), new(0.52f, 0.52f, 0.53f), 0.2f),
        ("Asteroids/Asteroid_03", new(0.94f, 0.62f, 0.86f), new(0.76f, 0.62f, 0.48f), 0.24f),
        ("Asteroids/Asteroid_04", new(0.82f, 0.66f, 0.70f), new(0.60f, 0.49f, 0.43f), 0.28f),
        ("Dwarves/Ceres", new(0.94f), new(0.56f, 0.55f, 0.54f), 0.005f),
        ("Dwarves/Eris", new(0.94f), new(0.93f, 0.92f, 0.90f), 0.004f),
        ("Dwarves/Makemake", new(0.94f), new(0.86f, 0.62f, 0.49f), 0.004f),
        ("Dwarves/Haumea", new(0.96f, 0.62f, 0.54f), new(0.90f, 0.91f, 0.94f), 0.02f),
    ];

    // Signs for kinds of events that have no look of their own, and their icons in the set.
    private static readonly (string Name, string Icon)[] _signs =
    [
        ("Custom", "star"), ("Anniversary", "calendar-event"), ("Discovery", "telescope"), ("NewPhotoReleased", "photo"), ("OrbitInsertion", "planet"),
        ("SpacecraftFailure", "alert-triangle"), ("SpacecraftFlyby", "satellite"), ("SpacecraftLanding", "parachute"), ("SpacecraftLastContact", "antenna"),
        ("SpacecraftLaunch", "rocket"), ("Rise", "sunrise"), ("Set", "sunset"), ("Culmination", "arrow-bar-to-up"), ("AboveHorizon", "sunrise"),
    ];

    [Step("bodies", Reads = [Planets, Moons], Writes = ["Search/Planets", "Search/Dwarves", "Search/Asteroids", "Search/Comets"],
        Code = ["tools/content/pictures/Noise.cs"])]
    private static void Bodies(StepFiles files)
    {
        foreach (var (name, painting) in PaintBodies(files.Read, Size, Size, isClose: false))
            Write(files, name, painting);
    }

    [Step("star-icons", Writes = ["Search/Stars"], Code = ["tools/content/pictures/Noise.cs"])]
    private static void Stars(StepFiles files)
    {
        foreach (var (letter, _) in StarIcon.Temperatures)
            foreach (var (size, _) in StarIcon.Sizes)
                Write(files, $"Stars/{letter}{size}", PaintStar(Size, letter, size));
    }

    [Step("craft-icons", Writes = ["Search/Satellites", "Search/SatelliteGroup", "Search/Missions", "Search/UFOs"])]
    private static void Craft(StepFiles files)
    {
        foreach (var (name, draw) in SpacecraftIcon.All())
            Draw(files, name, draw);
        Draw(files, "Missions/Default", SpacecraftIcon.Probe);
        Draw(files, "UFOs/Santa", SpacecraftIcon.Cap);
    }

    [Step("figure-icons", Reads = ["catalogs/sky_objects.sqlite"], Writes = ["Search/Constellations"], Code = ["tools/content/constellations"])]
    private static void Figures(StepFiles files) => Parallel.ForEach(FigureIcon.Read(files.Read("catalogs/sky_objects.sqlite")),
        figure => Draw(files, $"Constellations/{figure.Tag}", figure.Draw));

    /// <summary>One picture for each kind of deep-sky object, as those of single objects are: light on black.</summary>
    [Step("deep-sky-icons", Writes = ["Search/DSO"], Code = ["tools/content/pictures/Noise.cs", "tools/content/deep-sky"])]
    private static void DeepSky(StepFiles files) =>
        Parallel.ForEach(Enum.GetValues<DeepSpaceType>(), type => files.Write($"Search/DSO/default_{type}.png", KindIcon.Paint(type, Size).Encode()));

    [Step("event-icons", Reads = [Planets, Moons], Writes = ["Search/Events", "Icons"], Packages = [Icons],
        Code = ["tools/content/pictures/Noise.cs", "tools/content/interface/Drawing.cs",
            "sky/events/icons/EventIconName.cs", "sky/events/icons/IconInfoProvider.cs", "sky/data/calendar/EventKinds.cs"])]
    private static void Events(StepFiles files)
    {
        var moon = new GlobeMap(files.Read($"{Moons}/Moon{Level}"));
        var sun = new GlobeMap(files.Read($"{Planets}/Sun{Level}"));
        var earth = new GlobeMap(files.Read($"{Planets}/Earth{Level}"));
        var venus = new GlobeMap(files.Read($"{Planets}/Venus{Level}"));
        foreach (var (type, paint) in Eclipses(moon, sun, earth))
            Paint(type.ToString(), paint);
        for (var step = 0; step < IconInfoProvider.EclipsePictures; step++)
        {
            var share = (step + 0.5f) / IconInfoProvider.EclipsePictures;
            Paint(IconInfoProvider.EclipsePicture(CalendarEventType.PartialSolarEclipse, share), it => PartialSolarEclipse(it, sun, share, Vector2.UnitY));
            Paint(IconInfoProvider.EclipsePicture(CalendarEventType.PartialLunarEclipse, share), it =>
                it.EarthShadow(Vector2.UnitY * ShadowApart(share), ShadowRadius, ShadowDepth));
        }
        for (var step = 0; step < IconInfoProvider.MoonPictures; step++)
        {
            var (side, front) = MathF.SinCos(step * MathF.Tau / IconInfoProvider.MoonPictures);
            Paint(IconInfoProvider.MoonPicture(step), it => it.Moon(moon, new(side, 0, -front), shine: 1 + Math.Max(0, front)));
        }
        Paint("Dichotomy", it => it.Globe(venus, new Pose(0), 0.8f, light: new(1, 0, 0), ambient: 0.18f));
        Paint("Transit", it => it.Sun(sun).Lay(place => new(0.03f, 0.04f, 0.08f, it.Inside((place - new Vector2(0.24f, 0.2f)).Length() - 0.11f))));
        Paint("Glint", it => it.Glint(default, 1.25f, new(1, 0.96f, 0.86f)));
        Paint("MeteorShowerRadiant", it => it.Meteors(4, isPeak: false));
        for (var level = 1; level <= 6; level++)
        {
            Paint($"MeteorShowerC{level}", it => it.Meteors(level, isPeak: false));
            Paint($"MeteorShowerC{level}_peak", it => it.Meteors(level + 2, isPeak: true));
        }
        foreach (var (name, draw) in ((string, Action<SKCanvas>)[])[("Orbit", EventIcon.Orbit), ("Ring", EventIcon.Ring),
            ("Line", EventIcon.Line), ("Angle", EventIcon.Angle), ("HighestPoint", EventIcon.HighestPoint)])
            Draw(files, "Events/" + name, draw);
        foreach (var (name, icon) in _signs)
            Draw(files, "Events/" + name, canvas =>
            {
                const float Share = 3;
                var drawing = Drawing.Load(Path.Combine(files.Package(Icons), "icons", "outline", icon + ".svg"));
                canvas.Scale(Share);
                drawing.Draw(canvas, -drawing.Width / 2f, -drawing.Height / 2f);
            });
        foreach (var (name, parts) in EventLayouts.All())
            File.WriteAllText(files.Write($"Icons/{name}.txt"), EventLayouts.Write(parts));

        void Paint(string name, Func<Painting, Painting> paint) => Write(files, "Events/" + name, paint(new Painting(Size)));
    }

    /// <summary>All bodies that have a look of their own, and examples of the others.</summary>
    /// <param name="read">Finds a file of the content.</param>
    /// <param name="size">Pixels.</param>
    /// <param name="rockSize">Pixels of those that no gravity has made round.</param>
    /// <param name="isClose">From the largest maps.</param>
    public static IEnumerable<(string Name, Painting Painting)> PaintBodies(Func<string, string> read, int size, int rockSize, bool isClose)
    {
        foreach (var name in _planets.Select(static planet => planet.Name).Concat(["Saturn", "Sun"]))
            yield return ($"Planets/{name}", PaintPlanet(read, name, size, isClose));
        yield return ("Planets/PlutoSystem", new Painting(size).Globe(MapOf(read, "Charon", isClose), new Pose(0), 0.32f, new(0.62f, 0.58f))
            .Globe(MapOf(read, "Pluto", isClose), new Pose(170), 0.64f, new(-0.3f, -0.26f)));
        foreach (var name in _moons)
        {
            var map = MapOf(read, name, isClose);
            yield return ($"Planets/{name}",
                name == "Moon" ? new Painting(size).Moon(map, new(-0.2f, 0.2f, 1)) : new Painting(size).Globe(map, new Pose(0), 0.86f));
        }

        for (var i = 0; i < _rocks.Length; i++)
            yield return (_rocks[i].Path, new Painting(rockSize).Rock(i + 3, _rocks[i].Axes, _rocks[i].Colour, _rocks[i].Roughness, lean: -20 + (i * 23 % 60)));

        yield return ("Comets/Comet_01", new Painting(size).Comet(1, 42, new(0.72f, 1, 0.86f), new(1, 0.9f, 0.72f), -0.14f));
        yield return ("Comets/Comet_02", new Painting(size).Comet(2, 62, new(0.85f, 0.95f, 1), new(0.86f, 0.92f, 1), 0.12f));
        yield return ("Comets/Comet_03", new Painting(size).Comet(3, 28, new(1, 0.93f, 0.8f), new(1, 0.82f, 0.58f), 0.18f));
        yield return ("Comets/Comet_04", new Painting(size).Comet(4, 50, new(0.6f, 1, 0.72f), new(0.9f, 0.95f, 0.86f), -0.2f));
    }

    /// <summary>A planet or the Sun.</summary>
    public static Painting PaintPlanet(Func<string, string> read, string name, int size, bool isClose = true)
    {
        var map = MapOf(read, name, isClose);
        return name switch
        {
            "Sun" => new Painting(size).Sun(map),
            "Saturn" => new Painting(size).Saturn(map),
            _ => new Painting(size).Globe(map, new Pose(_planets.First(planet => planet.Name == name).Longitude, name == "Earth" ? 20 : 6)),
        };
    }

    public static Painting PaintStar(int size, string letter, string luminosity) => new Painting(size).Star(
        StarIcon.Temperatures.First(temperature => temperature.Letter == letter).Colour,
        letter == "D" ? 0.16f : StarIcon.Sizes.First(one => one.Class == luminosity).Radius, letter[0]);

    /// <summary>Of the kinds of event whose picture is that of the Moon, the Sun or the Earth in a certain light.</summary>
    public static IEnumerable<(CalendarEventType Type, Func<Painting, Painting> Paint)> Eclipses(GlobeMap moon, GlobeMap sun, GlobeMap earth) =>
    [
        (CalendarEventType.TotalLunarEclipse, it => it.LunarEclipse(moon, new(-0.45f, -0.3f), 1.9f, 0.7f)),
        (CalendarEventType.PartialLunarEclipse, it => PartialLunarEclipse(it, moon, 0.5f)),
        (CalendarEventType.PenumbralLunarEclipse, it => it.LunarEclipse(moon, new(-2.3f, -1.5f), 1.65f, 0.72f)),
        (CalendarEventType.TotalSolarEclipse, it => it.SolarEclipse(sun, default, 1.02f, hasCorona: true)),
        (CalendarEventType.HybridSolarEclipse, it =>
            it.SolarEclipse(sun, default, 0.97f, hasCorona: true).Glint(new(0.42f, 0.42f), 0.5f, new(1, 0.97f, 0.9f))),
        (CalendarEventType.AnnularSolarEclipse, it => it.SolarEclipse(sun, default, 0.86f, hasCorona: false)),
        (CalendarEventType.PartialSolarEclipse, it => PartialSolarEclipse(it, sun, 0.5f)),
        (CalendarEventType.Equinox, it => Season(it, earth, default)),
        (CalendarEventType.Solstice, it => Solstice(it, earth, isNorthLit: true)),
    ];

    /// <summary>The Earth, half of it lit from the right, where one of its poles leans to.</summary>
    public static Painting Solstice(Painting painting, GlobeMap earth, bool isNorthLit) => Season(painting, earth, isNorthLit ? 23.4f : -23.4f);

    private static Painting Season(Painting painting, GlobeMap earth, float lean) =>
        painting.Globe(earth, new Pose(-15, 0, lean), light: Vector3.UnitX, ambient: 0.16f, tint: static _ => new(1.7f));

    /// <param name="share">Of the Moon's width that is in the core shadow.</param>
    /// <param name="isNorth">Whether it is the north of the Moon.</param>
    public static Painting PartialLunarEclipse(Painting painting, GlobeMap moon, float share, bool isNorth = false) =>
        painting.LunarEclipse(moon, Vector2.Normalize(new(-1.6f, isNorth ? 1 : -1)) * ShadowApart(share), ShadowRadius, ShadowDepth);

    /// <param name="share">Of the Sun's area that is covered.</param>
    public static Painting PartialSolarEclipse(Painting painting, GlobeMap sun, float share) =>
        PartialSolarEclipse(painting, sun, share, Vector2.Normalize(new(0.62f, 0.5f)));

    /// <param name="share">Of the Sun's area that is covered.</param>
    /// <param name="side">From which it is.</param>
    private static Painting PartialSolarEclipse(Painting painting, GlobeMap sun, float share, Vector2 side)
    {
        // The wider apart the discs, the less is covered.
        var (near, far) = (0f, 2f);
        while (far - near > 0.001f)
        {
            var apart = (near + far) / 2;
            (near, far) = new SunDiscs(1, 1, 1, apart).CoveredArea > share ? (apart, far) : (near, apart);
        }

        return painting.SolarEclipse(sun, side * near, 1, hasCorona: false);
    }

    /// <summary>From the middle of the Moon to that of the core shadow, in radii of the Moon.</summary>
    /// <param name="share">Of the Moon's width that is in it.</param>
    private static float ShadowApart(float share) => ShadowRadius + 1 - (2 * share);

    public static GlobeMap MapOf(Func<string, string> read, string name, bool isClose) =>
        new(read(_moons.Contains(name) ? $"{Moons}/{name}{(isClose ? MoonLevel : Level)}" : $"{Planets}/{name}{(isClose ? PlanetLevel : Level)}"));

    /// <summary>By its number among the planets; null for the Sun, the Earth and moons.</summary>
    public static string? PlanetName(int id) => id switch
    {
        1 => "Mercury",
        2 => "Venus",
        4 => "Mars",
        5 => "Jupiter",
        6 => "Saturn",
        7 => "Uranus",
        8 => "Neptune",
        _ => null,
    };

    private static void Write(StepFiles files, string name, Painting painting) => files.Write($"Search/{name}.png", painting.Encode());
    private static void Draw(StepFiles files, string name, Action<SKCanvas> draw) => files.Write($"Search/{name}.png", SpacecraftIcon.Draw(Size, draw));
}
