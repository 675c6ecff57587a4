/*
 * Spells out the SQL that creates the catalogue's tables and one index; nothing here runs it.
 * Column lists that several tables share are kept as constants and put into the statements by
 * interpolation, so a change to one of them changes each table built on it. Whoever runs the
 * statements should keep their order, since an index needs its table first.
 */
namespace Ostrel.Content;

/// <summary>The tables of the older catalogue, each named after its row.</summary>
internal static class OlderSchema
{
    /// <summary>
    /// Has no comma at either end, so the statement that takes it in adds its own before further
    /// columns.
    /// </summary>
    private const string Static = "id INTEGER PRIMARY KEY, name TEXT, ra REAL, dec REAL, distance REAL, magnitude REAL, constellation TEXT";
    /// <summary>
    /// Builds on the shared columns, so a column added there shows up in both star tables too, in
    /// front of bv.
    /// </summary>
    private const string Star = $"{Static}, bv REAL, spectralType TEXT, HR INTEGER, HIP INTEGER, HD INTEGER, Tycho2 TEXT, Gaia TEXT, priorityString TEXT";
    /// <summary>
    /// Has to end the column list, because it closes with a table constraint and columns go before
    /// that. The key is the pair: one id may occur under several parents, but just once under each.
    /// </summary>
    private const string Craft = "id INTEGER, parent INTEGER, name TEXT, modelTag TEXT, PRIMARY KEY (id, parent)";
    /// <summary>
    /// The braces are plain text here, not interpolation: Replace puts a type in their place, so
    /// "de {0}" becomes "de TEXT" in one table and "de INTEGER" in the other. Both therefore have
    /// the same languages in the same order.
    /// </summary>
    private const string Languages = "de {0}, es {0}, fr {0}, it {0}, ja {0}, ko {0}, nl {0}, ru {0}, zh_CN {0}, zh_TW {0}, pt {0}";

    /// <summary>
    /// Holds statements, not table names, and one of them creates an index. Column order counts for
    /// inserts that name no columns: the mission tables begin with their own values, and id comes
    /// after those.
    /// </summary>
    public static readonly string[] Tables =
    [
        $"CREATE TABLE DeepSpaceObject ({Static}, MajorSize REAL, MinorSize REAL, OrientationAngle REAL, DeepSpaceType INTEGER, ConstellationId INTEGER)",
        "CREATE TABLE DSONebulaInfo (id INTEGER PRIMARY KEY, fade REAL, scale REAL, angle REAL, axisX REAL, axisY REAL, axisZ REAL)",
        "CREATE TABLE DSOGlobularInfo (id INTEGER PRIMARY KEY, concentration REAL, concentrationIndex INTEGER)",
        "CREATE TABLE DSOGalaxyInfo (id INTEGER PRIMARY KEY, type TEXT)",
        $"""
        CREATE TABLE Constellation ({Static}, latinName TEXT, numberOfStars INTEGER, scale REAL, imageRa REAL, imageDec REAL, angle REAL, model TEXT,
            constellationType INTEGER, brightness REAL)
        """,
        "CREATE TABLE StarsPair (constellationID INTEGER, star1 INTEGER, star2 INTEGER)",
        "CREATE INDEX StarsPair_constellationID ON StarsPair (constellationID)",
        $"""
        CREATE TABLE Meteor ({Static}, speed REAL, rating INTEGER, startDay INTEGER, finishDay INTEGER, peakDay INTEGER, zhr INTEGER, solarLongitude REAL,
            ConstellationId INTEGER, populationIndex REAL)
        """,
        $"CREATE TABLE Star ({Star})",
        $"CREATE TABLE NamedStar ({Star})",
        """
        CREATE TABLE PlanetObject (id INTEGER PRIMARY KEY, name TEXT, parentID INTEGER, radius REAL, fakeRadiusScale REAL, selectable INTEGER,
            hasModel INTEGER, hasMissions INTEGER, albedo REAL)
        """,
        "CREATE TABLE InteriorObject (name TEXT, parentID INTEGER, layer INTEGER, radius REAL, angle REAL)",
        $"CREATE TABLE LandingMissionObject (latitude REAL, longitude REAL, {Craft})",
        $"""
        CREATE TABLE OrbitMissionObject (epoch REAL, period REAL, semiMajorAxis REAL, eccentricity REAL, inclination REAL, ascendingNode REAL,
            argOfPericenter REAL, meanAnomaly REAL, {Craft})
        """,
        $"CREATE TABLE PassingMissionObject (latitude REAL, longitude REAL, orbit REAL, {Craft})",
        """
        CREATE TABLE SatelliteObject (noradID INTEGER PRIMARY KEY, modelTag TEXT, baseRotationX REAL, baseRotationY REAL, baseRotationZ REAL,
            baseRotationAngle REAL)
        """,
        """
        CREATE TABLE EllipticalObject (id INTEGER PRIMARY KEY, type INTEGER, name TEXT, epoch REAL, period REAL, semiMajorAxis REAL, eccentricity REAL,
            inclination REAL, ascendingNode REAL, argOfPericenter REAL, meanAnomaly REAL, pericenterDistance REAL, timeOfPericenter REAL, meanMotion REAL,
            trueAnomaly REAL, apocenterDistance REAL, hasModel INTEGER, hasTexture INTEGER, radius REAL, fakeRadiusScale REAL, albedo REAL,
            descriptionURL TEXT, info TEXT, fromServer INTEGER, cometObservationJD REAL, cometLinearComaDiameter REAL, cometAngularComaDiameter REAL,
            cometMagnitude REAL, config TEXT)
        """,
        """
        CREATE TABLE Location (id INTEGER PRIMARY KEY, Name TEXT, Search TEXT, TimeZone TEXT, Country TEXT, Latitude REAL, Longitude REAL, Altitude REAL)
        """,
        $"CREATE TABLE LocationTranslations (id INTEGER PRIMARY KEY, {Languages.Replace("{0}", "TEXT")})",
        $"CREATE TABLE LocationTranslationsSortIds (id INTEGER PRIMARY KEY, {Languages.Replace("{0}", "INTEGER")})",
    ];
}
