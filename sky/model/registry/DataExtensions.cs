using System.Globalization;

namespace Ostrel.Sky;

/// <summary>Makes objects of catalogue records.</summary>
public static class DataExtensions
{
    private const double NoMagnitude = 99;

    public static Star Convert(this Data.Star star) => new()
    {
        id = star.Id,
        name = star.Name,
        distance = (float)(star.Distance ?? 0),
        ra = (float)star.Ra,
        dec = (float)star.Dec,
        magnitude = (float)star.Magnitude,
        bv = (float)star.Bv,
        spectralType = star.SpectralType,
        HR = Number(star.Hr),
        HD = Number(star.Hd),
        HIP = Number(star.Hip),
        Tycho2 = star.Tycho2,
        Gaia = star.Gaia,
        ConstellationIds = star.ConstellationIds,
    };

    public static Constellation Convert(this Data.Constellation figure) => new()
    {
        id = figure.Id,
        name = figure.Name,
        ra = (float)figure.Ra,
        dec = (float)figure.Dec,
        latinName = figure.LatinName,
        numberOfStars = figure.NumberOfStars,
        constellationType = figure.ConstellationType,
        magnitude = (float)figure.Magnitude,
        scale = (float)(figure.ImageScale ?? 0),
        imageRa = (float)(figure.ImageRa ?? 0),
        imageDec = (float)(figure.ImageDec ?? 0),
        angle = (float)(figure.ImageAngle ?? 0),
        model = figure.Model,
        StarIds = figure.StarIds,
        StarPairs = figure.StarPairs,
    };

    public static Meteor Convert(this Data.MeteorShower shower) => new()
    {
        id = shower.Id,
        name = shower.Name,
        ra = (float)shower.Ra,
        dec = (float)shower.Dec,
        ConstellationId = shower.ConstellationId,
        speed = (float)shower.Speed,
        rating = shower.Rating,
        solarLongitude = (float)shower.SolarLongitude,
        startDay = shower.StartDay,
        finishDay = shower.FinishDay,
        peakDay = shower.PeakDay,
        zhr = shower.Zhr,
    };

    public static DeepSpaceObject Convert(this Data.DeepSpace deepSpace) => new()
    {
        id = deepSpace.Id,
        name = deepSpace.Name,
        distance = (float)(deepSpace.Distance ?? 0),
        ra = (float)deepSpace.Ra,
        dec = (float)deepSpace.Dec,
        magnitude = deepSpace.Magnitude < NoMagnitude ? (float)deepSpace.Magnitude : float.PositiveInfinity,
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

    private static int Number(string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
