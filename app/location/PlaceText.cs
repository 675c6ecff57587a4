/*
 * Turns an angle into one text that gives it twice, as a signed decimal and as degrees, minutes
 * and seconds with a localized compass letter.
 */
namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Writes the figures of a place.</summary>
internal static class PlaceText
{
    private const string Common = "common";

    /// <summary>"-33.86° (33°52'7\" S)"</summary>
    public static string Latitude(double value) => Angle(value, "COMMON_NORTH_LETTER", "COMMON_SOUTH_LETTER");

    public static string Longitude(double value) => Angle(value, "COMMON_EAST_LETTER", "COMMON_WEST_LETTER");

    private static string Angle(double value, string positive, string negative)
    {
        Location.DecToDeg(value, out var degrees, out var minutes, out var seconds, out var side);
        // Side 0 takes the positive letter, any other the negative one: north or south, east or
        // west.
        var letter = Localization.Localize(side == 0 ? positive : negative, Common);
        return $"{FormatUtils.FormatValue(value)}° ({degrees}°{minutes}'{seconds}\" {letter})";
    }
}
