using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Sky;

/// <summary>Builds bodies from their records. Each call builds new ones with models of their own, so a set may go to another thread.</summary>
public static partial class SolarConstructor
{
    private const int Pluto = 91;

    /// <summary>The body behind each number, made with the model of its parent.</summary>
    private static readonly Dictionary<int, Func<IBodyMath, IBodyMath>> Models = new()
    {
        [0] = static _ => PrimaryPlanets.CreateSun(),
        [1] = PrimaryPlanets.CreateMercury,
        [2] = PrimaryPlanets.CreateVenus,
        [3] = PrimaryPlanets.CreateEarth,
        [31] = static _ => PrimaryPlanets.CreateMoon(),
        [4] = PrimaryPlanets.CreateMars,
        [41] = MarsMoons.CreatePhobos,
        [42] = MarsMoons.CreateDeimos,
        [5] = PrimaryPlanets.CreateJupiter,
        [51] = JupiterMoons.CreateCallisto,
        [52] = JupiterMoons.CreateGanymede,
        [53] = JupiterMoons.CreateEuropa,
        [54] = JupiterMoons.CreateIo,
        [6] = PrimaryPlanets.CreateSaturn,
        [61] = SaturnMoons.CreateHyperion,
        [62] = SaturnMoons.CreateIapetus,
        [63] = SaturnMoons.CreateTitan,
        [64] = SaturnMoons.CreateRhea,
        [65] = SaturnMoons.CreateDione,
        [66] = SaturnMoons.CreateTethys,
        [67] = SaturnMoons.CreateEnceladus,
        [68] = SaturnMoons.CreateMimas,
        [7] = PrimaryPlanets.CreateUranus,
        [71] = UranusMoons.CreateOberon,
        [72] = UranusMoons.CreateTitania,
        [73] = UranusMoons.CreateUmbriel,
        [74] = UranusMoons.CreateAriel,
        [75] = UranusMoons.CreateMiranda,
        [8] = PrimaryPlanets.CreateNeptune,
        [81] = NeptuneMoons.CreateTriton,
        [82] = NeptuneMoons.CreateLarissa,
        [83] = NeptuneMoons.CreateProteus,
        [84] = NeptuneMoons.CreateNereid,
        [9] = PrimaryPlanets.CreatePluto,
        [Pluto] = static _ => PlutoSystem.CreatePluto(),
        [92] = static _ => PlutoSystem.CreateCharon(),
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
        if ((record as Data.IEllipticalObject)?.Ephemeris is not { } elements || BodyMathOf(record.Type, elements, sun.Orbits[0].bodyMath) is not { } model) return null;
        var orbit = new SolarOrbit(record.Name, sun, model);
        return record switch
        {
            Data.Asteroid asteroid => new AsteroidSolarObject(asteroid, orbit),
            Data.Dwarf dwarf => new DwarfSolarObject(dwarf, orbit),
            Data.Comet comet => new CometSolarObject(comet, orbit),
            _ => null,
        };
    }

    /// <summary>The way of a small body from its elements.</summary>
    public static IBodyMath? BodyMathOf(SkyObjectType type, Ephemeris e, IBodyMath sun)
    {
        try
        {
            Orbit? orbit = type switch
            {
                SkyObjectType.Asteroid or SkyObjectType.Dwarf => Ellipse(e.A, e.EC, e.IN, e.OM, e.W, e.MA, e.PR, e.JD),
                SkyObjectType.Comet => new CometOrbit(e.QR, e.EC, e.IN, e.OM, e.W, e.Tp, e.N),
                _ => null,
            };
            return orbit == null ? null : new BodyMath(orbit, new UniformRotationModel(10, 0, e.JD, 0, 0), BodyMath.EquatorFrame, sun);
        }
        catch (ArgumentException reason)
        {
            Log.Warning($"Elements of a body of the kind {type} can't be used: {reason.Message}");
            return null;
        }
    }

    /// <summary>Bodies that share nothing with those of the running sky.</summary>
    public static class Detached
    {
        private static SkyObjectsDataProvider? Provider => ServiceInitializer.Instance<SkyObjectsDataProvider>();

        public static List<PlanetSolarObject> CreatePlanetObjects() => CreateSolar(Provider?.Get<Data.Planet>(SkyObjectType.Planet) ?? []);
        public static PlanetSolarObject? CreatePlanetObject(int id) => CreatePlanetObjects().Find(planet => planet.id == id);

        public static SmallSolarObject? CreateElliptical(SkyObjectType type, int id) =>
            CreatePlanetObject(0) is { } sun ? SolarConstructor.CreateElliptical(Provider?.Get<Data.SkyObject>((type, id)), sun) : null;
    }

    /// <param name="semiMajorAxis">Astronomical units.</param>
    /// <param name="eccentricity">Below 1.</param>
    /// <param name="inclination">Degrees, as the three angles after it.</param>
    /// <param name="node">Of the ascending node.</param>
    /// <param name="pericenter">From the node.</param>
    /// <param name="meanAnomaly">At the epoch.</param>
    /// <param name="period">Days.</param>
    /// <param name="epoch">Julian date.</param>
    private static EllipticalOrbit Ellipse(double semiMajorAxis, double eccentricity, double inclination, double node, double pericenter, double meanAnomaly, double period, double epoch) =>
        double.IsFinite(semiMajorAxis + eccentricity + inclination + node + pericenter + meanAnomaly + period + epoch)
            ? new(AstroConstants.Pericenter(semiMajorAxis, eccentricity), eccentricity, inclination, node, pericenter, meanAnomaly, period, epoch)
            : throw new ArgumentException("An element of an orbit is not a finite number.");

    private static PlanetSolarObject? Make(Data.Planet record, Dictionary<int, Data.Planet> records, Dictionary<int, PlanetSolarObject?> made)
    {
        if (made.TryGetValue(record.Id, out var body)) return body;
        // Taken as missing until it stands: a record that leads back to itself ends here.
        made[record.Id] = null;
        var parent = record.ParentId is { } id && id != record.Id && records.TryGetValue(id, out var above) ? Make(above, records, made) : null;
        if (!Models.TryGetValue(record.Id, out var model) || (parent == null && record.Id != 0))
        {
            Log.Error($"SolarConstructor: there is no body for the planet record {record.Id}");
            return null;
        }
        var math = model(parent?.Orbits[0].bodyMath!);
        var isMoon = record.ParentId is > 0 && record.Id != Pluto;
        return made[record.Id] = record.Id == 0 ? new SunSolarObject(record, math) : new PlanetSolarObject(record, parent, math, isMoon);
    }
}
