using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Ostrel;

public static class StringExtensions
{
    /// <summary>64 lower-case hexadecimal digits.</summary>
    public static string Sha256Hash(this string value) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(value)));

    /// <summary>Whether the text is a whole number of 32 bits; no text counts as 0.</summary>
    public static bool IsNumeric(this string? value) => value is null || int.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out _);

    public static string FirstLetterToUpper(this string? value) => string.IsNullOrEmpty(value)
        ? throw new ArgumentException("There is no first letter", nameof(value))
        : char.ToUpper(value[0], CultureInfo.CurrentCulture) + value[1..];

    /// <summary>In capitals: "GROSSER HUND". The platform leaves ß small, since it takes letter for letter.</summary>
    public static string InCapitals(this string text) => text.Replace("ß", "SS", StringComparison.Ordinal).ToUpper(Localization.RegionCultureInfo);
}
