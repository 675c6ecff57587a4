/*
 * Turns the server's JSON nodes into catalogue records. ParseSkyObject chooses a field parser by
 * the node's type name, lets it fill a new object, then adds the id and names that the kinds
 * share. A field parser that returns false has its object dropped. Elements go through ParseTle
 * and ParseEphemeris, which TleAndEphemerisUpdate also uses for elements that come alone. A record
 * without its elements is still returned here; CheckTleAndEphemeris is a separate test, made where
 * a record is to be shown.
 */
using System.Text.Json.Nodes;

namespace Ostrel.Sky.Data;

// How the server writes records. A plain number or truth that is missing reads as 0 or false.
public partial class SkyObjectsDataDownloader
{
    /// <summary>Null for a kind that has no records, and for what lacks an id or something else that its kind can't do without.</summary>
    public static SkyObject? ParseSkyObject(JsonNode? rootNode)
    {
        // Type and id together are the key under which the feed of changes files a record, so
        // nothing is built without both.
        if (rootNode.Named<SkyObjectType>("__typename") is not { } type || rootNode.Whole("id") is not { } id)
            return null;
        // The parsers never see the id or the names; they fill only what is peculiar to their
        // kind.
        SkyObject? record = type switch
        {
            SkyObjectType.Star => Filled<Star>(ParseStarFields),
            SkyObjectType.Planet => Filled<Planet>(ParsePlanetFields),
            SkyObjectType.Constellation => Filled<Constellation>(ParseConstellationFields),
            SkyObjectType.DeepSpace => Filled<DeepSpace>(ParseDeepSpaceFields),
            SkyObjectType.MeteorShower => Filled<MeteorShower>(ParseMeteorShowerFields),
            SkyObjectType.Satellite => Filled<Satellite>(ParseSatelliteFields),
            SkyObjectType.Asteroid => Filled<Asteroid>(ParseAsteroidFields),
            SkyObjectType.Dwarf => Filled<Dwarf>(ParseDwarfFields),
            SkyObjectType.Comet => Filled<Comet>(ParseCometFields),
            SkyObjectType.SatelliteGroup => Filled<SatelliteGroup>(ParseSatelliteGroupFields),
            _ => null,
        };
        // Null comes from a kind not listed above as well as from a field parser that returned
        // false.
        if (record == null)
            return null;
        (record.Id, record.Name, record.L10nTag) = (id, rootNode.Text("name"), rootNode.Text("l10nTag"));
        return record;

        // The pattern with var always matches and only gives the new object a name, so the result
        // hangs on the parser alone. An object left half filled by a refusal is never handed out.
        T? Filled<T>(Func<JsonNode?, T, bool> parseFields) where T : SkyObject, new() => new T() is var made && parseFields(rootNode, made) ? made : null;
    }

    /// <summary>
    /// Never refuses a star. A missing position or magnitude becomes 0 and can't be told from a
    /// real 0, while a missing distance stays null.
    /// </summary>
    public static bool ParseStarFields(JsonNode? node, Star star)
    {
        (star.Ra, star.Dec, star.Magnitude, star.Bv) = (node.Number("ra") ?? 0, node.Number("dec") ?? 0, node.Number("magnitude") ?? 0, node.Number("bv") ?? 0);
        (star.Distance, star.SpectralType) = (node.Number("distance"), node.Text("spectralType"));
        // The catalogue numbers sit in an object of their own and are kept as text.
        var catalogs = node.Member("starCatalogs");
        star.Hr = catalogs.Text("HR");
        star.Hd = catalogs.Text("HD");
        star.Hip = catalogs.Text("HIP");
        star.Tycho2 = catalogs.Text("Tycho2");
        star.Gaia = catalogs.Text("Gaia");
        star.ConstellationIds = node.Ids("constellations");
        return true;
    }

    /// <summary>
    /// Refuses a figure whose constellationType is missing or unknown; other gaps are filled with 0
    /// or left null.
    /// </summary>
    public static bool ParseConstellationFields(JsonNode? node, Constellation figure)
    {
        // Tested before anything is written, because this field has no fallback value.
        if (node.Named<ConstellationType>("constellationType") is not { } type)
            return false;
        figure.ConstellationType = type;
        (figure.Ra, figure.Dec, figure.Magnitude) = (node.Number("ra") ?? 0, node.Number("dec") ?? 0, node.Number("magnitude") ?? 0);
        (figure.LatinName, figure.NumberOfStars, figure.Model) = (node.Text("latinName"), node.Whole("numberOfStars") ?? 0, node.Text("modelId"));
        (figure.ImageScale, figure.ImageRa, figure.ImageDec, figure.ImageAngle) =
            (node.Number("imageScale"), node.Number("imageRa"), node.Number("imageDec"), node.Number("imageAngle"));
        figure.StarIds = node.Ids("stars");
        // A pair needs both ends: with fromStar 5 and no toStar the lambda gives null, not (5, 0).
        // The cast makes the whole expression nullable so that it can say so.
        figure.StarPairs = node.Each("starPairs", static pair =>
            pair.Member("fromStar").Whole("id") is { } from && pair.Member("toStar").Whole("id") is { } to ? (from, to) : ((int From, int To)?)null);
        return true;
    }

    /// <summary>
    /// Days, rating and rates that are missing become 0, but a missing constellation stays null, so
    /// that no shower points at an id 0 nobody sent.
    /// </summary>
    public static bool ParseMeteorShowerFields(JsonNode? node, MeteorShower shower)
    {
        (shower.Ra, shower.Dec, shower.Magnitude) = (node.Number("ra") ?? 0, node.Number("dec") ?? 0, node.Number("magnitude") ?? 0);
        shower.ConstellationId = node.Member("constellation").Whole("id");
        (shower.Speed, shower.SolarLongitude) = (node.Number("speed") ?? 0, node.Number("solarLongitude") ?? 0);
        (shower.Rating, shower.Zhr) = (node.Whole("rating") ?? 0, node.Whole("zhr") ?? 0);
        (shower.StartDay, shower.FinishDay, shower.PeakDay) = (node.Whole("startDay") ?? 0, node.Whole("finishDay") ?? 0, node.Whole("peakDay") ?? 0);
        return true;
    }

    /// <summary>
    /// Returns true even when Tle comes out null; it is CheckTleAndEphemeris that turns such a
    /// satellite away.
    /// </summary>
    public static bool ParseSatelliteFields(JsonNode? node, Satellite satellite)
    {
        (satellite.NoradId, satellite.CosparId, satellite.Model) = (node.Text("noradId"), node.Text("cosparId"), node.Text("modelId"));
        (satellite.IntrinsicMagnitude, satellite.MaximumMagnitude) = (node.Number("intrinsicMagnitude"), node.Number("maximumMagnitude"));
        (satellite.Tle, satellite.SatelliteGroupIds) = (ParseTle(node.Member("elements")), node.Ids("satelliteGroups"));
        return true;
    }

    /// <summary>
    /// HasModel keeps null for an answer the server didn't give, whereas Selectable and HasMissions
    /// fall back to false. ParentId is null when no parent is named.
    /// </summary>
    public static bool ParsePlanetFields(JsonNode? node, Planet planet)
    {
        planet.ParentId = node.Member("parent").Whole("id");
        (planet.Radius, planet.Albedo, planet.AbsoluteMagnitude) = (node.Number("radius") ?? 0, node.Number("albedo") ?? 0, node.Number("absoluteMagnitude"));
        (planet.Selectable, planet.HasMissions, planet.HasModel) =
            (node.Truth("selectable") ?? false, node.Truth("hasMissions") ?? false, node.Truth("hasModel"));
        return true;
    }

    /// <summary>
    /// Reads the magnitude itself and leaves the rest to the parser shared with asteroids and
    /// comets, whose result it passes on.
    /// </summary>
    public static bool ParseDwarfFields(JsonNode? node, Dwarf dwarf)
    {
        dwarf.AbsoluteMagnitude = node.Number("absoluteMagnitude");
        return ParseEllipticalFields(node, dwarf);
    }

    public static bool ParseAsteroidFields(JsonNode? node, Asteroid asteroid)
    {
        asteroid.AbsoluteMagnitude = node.Number("absoluteMagnitude");
        return ParseEllipticalFields(node, asteroid);
    }

    /// <summary>
    /// Everything read here stays null when missing, so an unknown coma or slope isn't taken for 0.
    /// The orbit comes from the shared parser.
    /// </summary>
    public static bool ParseCometFields(JsonNode? node, Comet comet)
    {
        (comet.ObservationJd, comet.AbsoluteMagnitude, comet.Slope) =
            (node.Number("observationJd"), node.Number("absoluteMagnitude"), node.Number("slopeParameter"));
        (comet.AngularComaDiameter, comet.ComaMagnitude) = (node.Number("angularComaDiameter"), node.Number("comaMagnitude"));
        return ParseEllipticalFields(node, comet);
    }

    /// <summary>
    /// Like a constellation, an object without a known type of its own kind is refused before any
    /// field is set.
    /// </summary>
    public static bool ParseDeepSpaceFields(JsonNode? node, DeepSpace deepSpace)
    {
        if (node.Named<DeepSpaceType>("deepSpaceType") is not { } type)
            return false;
        deepSpace.DeepSpaceType = type;
        (deepSpace.Ra, deepSpace.Dec, deepSpace.Magnitude, deepSpace.Distance) =
            (node.Number("ra") ?? 0, node.Number("dec") ?? 0, node.Number("magnitude") ?? 0, node.Number("distance"));
        (deepSpace.MajorSize, deepSpace.MinorSize, deepSpace.OrientationAngle) =
            (node.Number("majorSize"), node.Number("minorSize"), node.Number("orientationAngle"));
        deepSpace.ConstellationId = node.Member("constellation").Whole("id");
        // An empty collection takes the place of catalogues that can't be parsed, so Catalogs
        // isn't null after this.
        deepSpace.Catalogs = DeepSpaceCatalogCollection.Parse(node.Member("deepSpaceCatalogs")) ?? new();
        return true;
    }

    /// <summary>
    /// A group carries only the ids of its satellites, not their records; the satellites name their
    /// groups in turn.
    /// </summary>
    public static bool ParseSatelliteGroupFields(JsonNode? node, SatelliteGroup group)
    {
        group.SatelliteIds = node.Ids("satellites");
        return true;
    }

    /// <summary>Both lines, or none.</summary>
    public static Tle? ParseTle(JsonNode? node) =>
        node.Text("tle1") is { Length: > 0 } line1 && node.Text("tle2") is { Length: > 0 } line2
            ? new Tle(line1, line2, node.Date("min"), node.Date("max"))
            : null;

    /// <summary>All thirteen elements, or none.</summary>
    public static Ephemeris? ParseEphemeris(JsonNode? node)
    {
        // The order is that of the constructor's arguments below, which are passed by position: QR
        // stands third and arrives as e[2]. A key added or moved here has to be matched there.
        ReadOnlySpan<string> keys = ["JD", "EC", "QR", "IN", "OM", "W", "Tp", "N", "MA", "TA", "A", "AD", "PR"];
        Span<double> e = stackalloc double[keys.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            // The test is for null, so an element that is truly 0 counts as present. The first one
            // missing ends the reading, and no partly filled orbit gets out.
            if (node.Number(keys[i]) is not { } element)
                return null;
            e[i] = element;
        }
        return new Ephemeris(e[0], e[1], e[2], e[3], e[4], e[5], e[6], e[7], e[8], e[9], e[10], e[11], e[12]);
    }

    /// <summary>False for a record that moves on elements and comes without them.</summary>
    public static bool CheckTleAndEphemeris(SkyObject record) => record switch
    {
        Satellite satellite => satellite.Tle != null,
        IEllipticalObject body => body.Ephemeris != null,
        _ => true,
    };

    /// <summary>
    /// Fills what dwarfs, asteroids and comets have in common. It returns true even if the
    /// ephemeris is null, and its callers hand that on, so missing elements don't make
    /// ParseSkyObject drop the body.
    /// </summary>
    private static bool ParseEllipticalFields(JsonNode? node, IEllipticalObject body)
    {
        (body.Radius, body.Albedo) = (node.Number("radius"), node.Number("albedo"));
        (body.ModelType, body.TextureType) = (node.Named<SourceType>("modelType"), node.Named<SourceType>("textureType"));
        body.Ephemeris = ParseEphemeris(node.Member("ephemerisElements"));
        return true;
    }
}
