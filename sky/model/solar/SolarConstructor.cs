using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>Builds bodies from their records. Each call builds new ones with models of their own, so a set may go to another thread.</summary>
public static partial class SolarConstructor
{
    private const double SunRadiusKm = 696300;

    /// <summary>Their orbits cost little, and comets come near: with the accuracy of the planets some would stand 3 minutes of arc off.</summary>
    internal const double AccuracyOfSmallBodies = 0.03;

    /// <summary>They answer as fast as a cache, and near the Earth every kilometre counts.</summary>
    internal const double AccuracyOfBentWays = 0;

    /// <summary>The body behind each number, made with the model of its parent.</summary>
    private static readonly Dictionary<int, Func<IBodyMath, IBodyMath>> _models = new()
    {
        [BodyId.Sun] = static _ => PrimaryPlanets.CreateSun(),
        [BodyId.Mercury] = PrimaryPlanets.CreateMercury,
        [BodyId.Venus] = PrimaryPlanets.CreateVenus,
        [BodyId.Earth] = PrimaryPlanets.CreateEarth,
        [BodyId.Moon] = static _ => PrimaryPlanets.CreateMoon(),
        [BodyId.Mars] = PrimaryPlanets.CreateMars,
        [41] = MarsMoons.CreatePhobos,
        [42] = MarsMoons.CreateDeimos,
        [BodyId.Jupiter] = PrimaryPlanets.CreateJupiter,
        [51] = JupiterMoons.CreateCallisto,
        [52] = JupiterMoons.CreateGanymede,
        [53] = JupiterMoons.CreateEuropa,
        [54] = JupiterMoons.CreateIo,
        [BodyId.Saturn] = PrimaryPlanets.CreateSaturn,
        [61] = SaturnMoons.CreateHyperion,
        [62] = SaturnMoons.CreateIapetus,
        [63] = SaturnMoons.CreateTitan,
        [64] = SaturnMoons.CreateRhea,
        [65] = SaturnMoons.CreateDione,
        [66] = SaturnMoons.CreateTethys,
        [67] = SaturnMoons.CreateEnceladus,
        [68] = SaturnMoons.CreateMimas,
        [BodyId.Uranus] = PrimaryPlanets.CreateUranus,
        [71] = UranusMoons.CreateOberon,
        [72] = UranusMoons.CreateTitania,
        [73] = UranusMoons.CreateUmbriel,
        [74] = UranusMoons.CreateAriel,
        [75] = UranusMoons.CreateMiranda,
        [BodyId.Neptune] = PrimaryPlanets.CreateNeptune,
        [81] = NeptuneMoons.CreateTriton,
        [82] = NeptuneMoons.CreateLarissa,
        [83] = NeptuneMoons.CreateProteus,
        [84] = NeptuneMoons.CreateNereid,
        [BodyId.PlutoCentre] = PrimaryPlanets.CreatePluto,
        [BodyId.Pluto] = static _ => PlutoSystem.CreatePluto(),
        [BodyId.Charon] = static _ => PlutoSystem.CreateCharon(),
    };

    /// <summary>The Sun, planets and moons in the order of their records, each at its parent wherever that stands in the list.</summary>
    public static List<PlanetSolarObject> CreateSolar(IEnumerable<Data.Planet> planets)
    {
        var records = planets.ToList();
        var byId = records.ToDictionary(planet => planet.Id);
        var made = new Dictionary<int, PlanetSolarObject?>();
        return [.. records.Select(record => Make(record, byId, made)).OfType<PlanetSolarObject>()];
    }

    /// <summary>A small body on its elements round a Sun; null without elements, or with such that are no numbers.</summary>
    public static SmallSolarObject? CreateElliptical(Data.SkyObject? record, SolarObject sun)
    {
        if ((record as Data.IEllipticalObject)?.Ephemeris is not { } elements || BodyMathOf(record.Type, elements, sun.Orbits[0].BodyMath) is not { } model)
            return null;
        var way = ServiceInitializer.Instance<BentWays>()?.Of(record);
        if (way != null)
            model = BentBodyMath(record.Type, way, sun.Orbits[0].BodyMath);
        else if (record is Data.Comet { Name: "1P/Halley" })
            model = HalleyBodyMath(elements, sun.Orbits[0].BodyMath);
        var orbit = new SolarOrbit(record.Name, sun, SolarOrbit.OrbitType.Orbiting, model, accuracy: way == null ? AccuracyOfSmallBodies : AccuracyOfBentWays);
        SmallSolarObject? body = record switch
        {
            Data.Asteroid asteroid => new AsteroidSolarObject(asteroid, orbit),
            Data.Dwarf dwarf => new DwarfSolarObject(dwarf, orbit),
            Data.Comet comet => new CometSolarObject(comet, orbit),
            _ => null,
        };
        body?.CertainDates = way?.Certain;
        return body;
    }

    /// <summary>All small bodies of a kind in the catalogue; those that can't be built are left out.</summary>
    public static List<SolarObject> CreateEllipticals(SkyObjectType type, SkyObjectsDataProvider provider, SolarObject sun) =>
        type is SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet
        ? [.. provider.Get<Data.SkyObject>(type).Select(record => CreateElliptical(record, sun)).OfType<SolarObject>()] : [];

    /// <summary>No more than something to circle.</summary>
    public static SolarObject CreateBaseSun(IBodyMath sunBodyMath) =>
        new(0, SkyObjectType.Planet, "Sun", new SolarOrbit("Sun", null, sunBodyMath), SunRadiusKm, isMoon: false);

    /// <summary>Bodies that share nothing with those of the running sky.</summary>
    public static class Detached
    {
        private static SkyObjectsDataProvider? Provider => ServiceInitializer.Instance<SkyObjectsDataProvider>();
        private static IEnumerable<Data.Planet> Planets => Provider?.Get<Data.Planet>(SkyObjectType.Planet) ?? [];

        public static List<PlanetSolarObject> CreatePlanetObjects() => CreateSolar(Planets);

        /// <summary>With the bodies that it circles, and no others.</summary>
        public static PlanetSolarObject? CreatePlanetObject(int id)
        {
            var records = Planets.ToDictionary(planet => planet.Id);
            return records.TryGetValue(id, out var record) ? Make(record, records, []) : null;
        }

        public static AsteroidSolarObject? CreateAsteroid(int id) => Create(SkyObjectType.Asteroid, id) as AsteroidSolarObject;
        public static DwarfSolarObject? CreateDwarf(int id) => Create(SkyObjectType.Dwarf, id) as DwarfSolarObject;
        public static CometSolarObject? CreateComet(int id) => Create(SkyObjectType.Comet, id) as CometSolarObject;

        private static SmallSolarObject? Create(SkyObjectType type, int id) =>
            CreateElliptical(Provider?.Get<Data.SkyObject>((type, id)), CreateBaseSun(PrimaryPlanets.CreateSun()));
    }

    private static PlanetSolarObject? Make(Data.Planet record, Dictionary<int, Data.Planet> records, Dictionary<int, PlanetSolarObject?> made)
    {
        if (made.TryGetValue(record.Id, out var body))
            return body;
        // Taken as missing until it stands: a record that leads back to itself ends here.
        made[record.Id] = null;
        var parent = record.ParentId is { } id && id != record.Id && records.TryGetValue(id, out var above) ? Make(above, records, made) : null;
        if (!_models.TryGetValue(record.Id, out var model) || (parent == null && record.Id != 0))
        {
            Log.Error($"SolarConstructor: there is no body for the planet record {record.Id}");
            return null;
        }
        var math = model(parent?.Orbits[0].BodyMath!);
        var isMoon = record.ParentId is > 0 && record.Id != BodyId.Pluto;
        return made[record.Id] = record.Id == BodyId.Sun ? new SunSolarObject(record, math) : new PlanetSolarObject(record, parent, math, isMoon);
    }
}
