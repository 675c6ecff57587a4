namespace Ostrel;

// Degrees, minutes and seconds: what people read and type.
public sealed partial class Location
{
    /// <summary>The sign rides on the degrees.</summary>
    public static double DegToDec(int deg, int min, int sec)
    {
        var dec = Math.Abs(deg) + min / 60.0 + sec / 3600.0;
        return deg < 0 ? -dec : dec;
    }

    /// <summary>To the nearest second. <paramref name="signIndex"/>: 0 north or east, 1 south or west.</summary>
    public static void DecToDeg(double dec, out int deg, out int min, out int sec, out int signIndex)
    {
        (var seconds, signIndex) = Whole(dec, 3600);
        (deg, min, sec) = (seconds / 3600, seconds / 60 % 60, seconds % 60);
    }

    public string ToStringLatitude(bool isLong) => ToStringCoordinate(Latitude, "COMMON_NORTH_LETTER", "COMMON_SOUTH_LETTER", isLong);
    public string ToStringLongitude(bool isLong) => ToStringCoordinate(Longitude, "COMMON_EAST_LETTER", "COMMON_WEST_LETTER", isLong);

    /// <summary>"33° 30'S 151° 15'E", with seconds when long.</summary>
    public string ToString(bool isLong) => $"{ToStringLatitude(isLong)} {ToStringLongitude(isLong)}";
    public override string ToString() => ToString(false);

    private static string ToStringCoordinate(double coordinate, string positive, string negative, bool isLong)
    {
        var (units, signIndex) = Whole(coordinate, isLong ? 3600 : 60);
        var letter = Localization.Localize(signIndex == 0 ? positive : negative, "common");
        return isLong ? $"{units / 3600}° {units / 60 % 60:00}' {units % 60:00}''{letter}" : $"{units / 60}° {units % 60:00}'{letter}";
    }

    // Counted in the smallest unit that is written, so that none of them ever shows 60. Beyond 180 degrees it counts from the other side.
    private static (int Units, int SignIndex) Whole(double dec, int perDegree)
    {
        var size = Math.Abs(dec);
        var units = (int)Math.Round((size > 180 ? 360 - size : size) * perDegree, MidpointRounding.AwayFromZero);
        return (units, dec < 0 || size > 180 ? 1 : 0);
    }
}
