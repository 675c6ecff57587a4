namespace Ostrel;

// Degrees, minutes and seconds: what people read and type.
public sealed partial class Location
{
    // 5.1 is a hair less in binary, and would lose its last minute.
    private const double Hair = 1e-10;

    /// <summary>The sign rides on the degrees.</summary>
    public static double DegToDec(int deg, int min, int sec)
    {
        var dec = Math.Abs(deg) + min / 60.0 + sec / 3600.0;
        return deg < 0 ? -dec : dec;
    }

    /// <summary>Cuts off what is less than a second. <paramref name="signIndex"/>: 0 north or east, 1 south or west.</summary>
    public static void DecToDeg(double dec, out int deg, out int min, out int sec, out int signIndex)
    {
        var size = Math.Abs(dec);
        signIndex = dec < 0 || size > 180 ? 1 : 0;
        if (size > 180)
            size = 360 - size;
        deg = (int)(size + Hair);
        var minutes = (size - deg) * 60;
        min = (int)(minutes + Hair);
        sec = (int)((minutes - min) * 60 + Hair);
    }

    /// <summary>Cuts a value to some decimals, towards zero, so that a place never reads as one beyond it. 0.29 stays 0.29, and zero has no sign.</summary>
    public static double Cut(double value, int decimals)
    {
        var scale = Math.Pow(10, decimals);
        var size = Math.Floor((Math.Abs(value) + Hair) * scale) / scale;
        return size == 0 ? 0 : Math.CopySign(size, value);
    }

    public string ToStringLatitude(bool isLong) => ToStringCoordinate(Latitude, "COMMON_NORTH_LETTER", "COMMON_SOUTH_LETTER", isLong);
    public string ToStringLongitude(bool isLong) => ToStringCoordinate(Longitude, "COMMON_EAST_LETTER", "COMMON_WEST_LETTER", isLong);

    /// <summary>"33° 30'S 151° 15'E", with seconds when long.</summary>
    public string ToString(bool isLong) => $"{ToStringLatitude(isLong)} {ToStringLongitude(isLong)}";
    public override string ToString() => ToString(false);

    private static string ToStringCoordinate(double coordinate, string positive, string negative, bool isLong)
    {
        DecToDeg(coordinate, out var deg, out var min, out var sec, out var signIndex);
        var letter = Localization.Localize(signIndex == 0 ? positive : negative, "common");
        return isLong ? $"{deg}° {min:00}' {sec:00}''{letter}" : $"{deg}° {min:00}'{letter}";
    }
}
