/*
 * Builds the sky's objects from catalogue records of kinds that need no parent body or orbit.
 * ConvertStatic picks the overload by the record's runtime type, and the registry also calls the
 * overloads directly when it fills a table of one kind. Coordinates are narrowed to float, and an
 * absent optional number becomes 0, so 0 has to be read as unknown where the record allowed null.
 */
using System.Globalization;

namespace Ostrel.Sky;

/// <summary>Makes objects of catalogue records.</summary>
public static class DataExtensions
{
    /// <summary>
    /// The limit from which a deep sky magnitude counts as unknown: 98.9 is kept, while 99 and
    /// above turn into infinity.
    /// </summary>
    private const double NoMagnitude = 99;

    /// <summary>
    /// Makes a new object at each call. The registry relies on this for stars outside its table, so
    /// two lookups of such a star answer two different instances.
    /// </summary>
    public static Star Convert(this Data.Star star) => new()
    {
        Id = star.Id,
        Name = star.Name,
        Distance = (float)(star.Distance ?? 0),
        Ra = (float)star.Ra,
        Dec = (float)star.Dec,
        Magnitude = (float)star.Magnitude,
        Bv = (float)star.Bv,
        SpectralType = star.SpectralType,
        HR = Number(star.Hr),
        HD = Number(star.Hd),
        HIP = Number(star.Hip),
        Tycho2 = star.Tycho2,
        Gaia = star.Gaia,
        ConstellationIds = star.ConstellationIds,
    };

    /// <summary>
    /// A figure without an image gets 0 for scale, position and angle, so a scale of 0 is what
    /// tells it apart from one that has a picture.
    /// </summary>
    public static Constellation Convert(this Data.Constellation figure) => new()
    {
        Id = figure.Id,
        Name = figure.Name,
        Ra = (float)figure.Ra,
        Dec = (float)figure.Dec,
        LatinName = figure.LatinName,
        NumberOfStars = figure.NumberOfStars,
        ConstellationType = figure.ConstellationType,
        Magnitude = (float)figure.Magnitude,
        Scale = (float)(figure.ImageScale ?? 0),
        ImageRa = (float)(figure.ImageRa ?? 0),
        ImageDec = (float)(figure.ImageDec ?? 0),
        Angle = (float)(figure.ImageAngle ?? 0),
        Model = figure.Model,
        StarIds = figure.StarIds,
        StarPairs = figure.StarPairs,
    };

    public static Meteor Convert(this Data.MeteorShower shower) => new()
    {
        Id = shower.Id,
        Name = shower.Name,
        Ra = (float)shower.Ra,
        Dec = (float)shower.Dec,
        ConstellationId = shower.ConstellationId,
        Speed = (float)shower.Speed,
        Rating = shower.Rating,
        SolarLongitude = (float)shower.SolarLongitude,
        StartDay = shower.StartDay,
        FinishDay = shower.FinishDay,
        PeakDay = shower.PeakDay,
        Zhr = shower.Zhr,
    };

    /// <summary>
    /// Larger magnitudes are fainter, so infinity puts an object of unknown brightness behind every
    /// finite limit, and it sorts after all that have a value.
    /// </summary>
    public static DeepSpaceObject Convert(this Data.DeepSpace deepSpace) => new()
    {
        Id = deepSpace.Id,
        Name = deepSpace.Name,
        Distance = (float)(deepSpace.Distance ?? 0),
        Ra = (float)deepSpace.Ra,
        Dec = (float)deepSpace.Dec,
        Magnitude = deepSpace.Magnitude < NoMagnitude ? (float)deepSpace.Magnitude : float.PositiveInfinity,
        DeepSpaceType = deepSpace.DeepSpaceType,
        ConstellationId = deepSpace.ConstellationId,
        MajorSize = deepSpace.MajorSize,
        MinorSize = deepSpace.MinorSize,
        OrientationAngle = deepSpace.OrientationAngle,
        Catalogs = deepSpace.Catalogs,
    };

    /// <summary>Null for a kind that other makers build, from elements or with a parent.</summary>
    public static SkyObject? ConvertStatic(this Data.SkyObject record) => record switch
    {
        Data.Star star => star.Convert(),
        Data.Constellation constellation => constellation.Convert(),
        Data.MeteorShower shower => shower.Convert(),
        Data.DeepSpace deepSpace => deepSpace.Convert(),
        _ => null,
    };

    /// <summary>
    /// Catalogue numbers arrive as text. Null, letters and values beyond the range of int all give
    /// 0: "48915" becomes 48915, but "48915A" becomes 0. The invariant culture keeps the result the
    /// same under each user's settings.
    /// </summary>
    private static int Number(string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
