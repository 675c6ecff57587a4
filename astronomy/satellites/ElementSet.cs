using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy.Satellites;

/// <summary>Mean orbital elements of an artificial satellite, as published in two lines of 69 characters.</summary>
/// <remarks>Angles are in degrees, the mean motion in revolutions a day, the drag term in one over Earth radii.</remarks>
public sealed record ElementSet(
    string Name, string CatalogueNumber, double EpochJdUtc, double InclinationDegrees, double AscendingNodeDegrees, double Eccentricity,
    double ArgumentOfPerigeeDegrees, double MeanAnomalyDegrees, double RevolutionsPerDay, double DragTerm)
{
    private const int LineLength = 69;
    private const double JulianDateOf1950 = 2433282.5;
    private const double EarthRadiusKm = 6378.137, EarthGravity = 398600.8;

    // Below so many kilometres, for so many days. Measured on the sets of half a year: nine satellites of ten are then less than 40 seconds off, and those
    // above all these heights, which Sun and Moon pull, less than two degrees.
    private static readonly (double Below, double Days)[] _trustedDaysByHeight =
        [(400, 7), (500, 10), (600, 14), (1100, 40), (1600, 60), (double.PositiveInfinity, 30)];

    /// <summary>Of its lowest point.</summary>
    public double LowestHeightKm => (Math.Cbrt(EarthGravity / Math.Pow(RevolutionsPerDay * Math.Tau / SecondsPerDay, 2)) * (1 - Eccentricity)) - EarthRadiusKm;

    /// <summary>Days before and after its epoch for which it may be believed.</summary>
    public double TrustedDays => Array.Find(_trustedDaysByHeight, it => LowestHeightKm < it.Below).Days;

    /// <summary>Reads the two lines; a damaged one raises a <see cref="FormatException"/> that says what is wrong.</summary>
    public static ElementSet Parse(string name, string line1, string line2) =>
        TryParse(name, line1, line2, out var elements, out var reason) ? elements : throw new FormatException(reason);

    /// <summary>Reads the two lines, or says in one sentence why they can't be trusted.</summary>
    public static bool TryParse(string name, string? line1, string? line2,
        [NotNullWhen(true)] out ElementSet? elements, [NotNullWhen(false)] out string? reason)
    {
        elements = null;
        var first = (line1 ?? "").TrimEnd();
        var second = (line2 ?? "").TrimEnd();
        reason = FaultOfLine(first, '1') ?? FaultOfLine(second, '2');
        if (reason is not null)
        {
            return false;
        }

        var fields = new FieldReader();
        var number = CatalogueNumberOf(first);
        var hasLetter = number.Length > 5;
        fields.Digits(first, hasLetter ? 3 : 2, hasLetter ? 4 : 5, "catalogue number");
        var year = fields.Digits(first, 18, 2, "epoch year");
        var day = fields.Decimal(first, 20, 12, "epoch day", 1, 367);
        fields.Decimal(first, 33, 10, "change of the mean motion", -1, 1);
        fields.Exponential(first, 44, "second change of the mean motion");
        var drag = fields.Exponential(first, 53, "drag term");
        var inclination = fields.Decimal(second, 8, 8, "inclination", 0, 180);
        var node = fields.Decimal(second, 17, 8, "ascending node", 0, 360);
        var eccentricity = fields.Digits(second, 26, 7, "eccentricity") * 1e-7;
        var perigee = fields.Decimal(second, 34, 8, "argument of perigee", 0, 360);
        var anomaly = fields.Decimal(second, 43, 8, "mean anomaly", 0, 360);
        var motion = fields.Decimal(second, 52, 11, "mean motion", double.Epsilon, 20);
        reason = fields.Fault ?? (number == CatalogueNumberOf(second) ? null : "The two element lines belong to different satellites");
        if (reason is not null)
        {
            return false;
        }

        // Two digits stand for the years from 1957, the first launch, to 2056.
        var fullYear = (int)year + (year < 57 ? 2000 : 1900);
        var epoch = JulianDateOf1950 + (new DateTime(fullYear, 1, 1) - new DateTime(1950, 1, 1)).TotalDays + (day - 1);
        elements = new(name, number, epoch, inclination, node, eccentricity, perigee, anomaly, motion, drag);
        return true;
    }

    /// <summary>In digits. From 100000 on a letter stands for the first two of them: A for 10 to Z for 33, without I and O.</summary>
    public static string CatalogueNumberOf(string line) =>
        "ABCDEFGHJKLMNPQRSTUVWXYZ".IndexOf(line[2]) is >= 0 and var letter ? $"{letter + 10}{line[3..7]}" : line[2..7].Trim();

    private static string? FaultOfLine(string line, char lineNumber)
    {
        if (line.Length != LineLength)
        {
            return $"Element line {lineNumber} has {line.Length} characters instead of {LineLength}";
        }

        if (line[0] != lineNumber || line[1] != ' ')
        {
            return $"Element line {lineNumber} doesn't begin with its number";
        }
        // Digits count as themselves, a minus as one, all else as nothing.
        var sum = 0;
        foreach (var c in line.AsSpan(0, LineLength - 1))
        {
            sum += char.IsAsciiDigit(c) ? c - '0' : c == '-' ? 1 : 0;
        }

        return line[^1] - '0' == sum % 10 ? null : $"The checksum of element line {lineNumber} is {line[^1]} instead of {sum % 10}";
    }

    /// <summary>Reads fields by column and remembers the first that isn't the number it should be.</summary>
    private struct FieldReader
    {
        public string? Fault { get; private set; }

        public double Digits(string line, int start, int length, string what)
        {
            var text = line.AsSpan(start, length).TrimStart(' ');
            return double.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? value : Refuse(line, start, length, what);
        }

        public double Decimal(string line, int start, int length, string what, double min, double max)
        {
            const NumberStyles Style = NumberStyles.AllowLeadingWhite | NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
            var text = line.AsSpan(start, length);
            return double.TryParse(text, Style, CultureInfo.InvariantCulture, out var value) && value >= min && value <= max
                ? value
                : Refuse(line, start, length, what);
        }

        /// <summary>Eight characters with an implied decimal point: "-11606-4" is -0.11606e-4.</summary>
        public double Exponential(string line, int start, string what)
        {
            var sign = line[start];
            var exponentSign = line[start + 6];
            if (sign is ' ' or '+' or '-' && exponentSign is '+' or '-' or ' ' && char.IsAsciiDigit(line[start + 7])
                && double.TryParse(line.AsSpan(start + 1, 5), NumberStyles.None, CultureInfo.InvariantCulture, out var mantissa))
            {
                var exponent = (exponentSign == '-' ? -1 : 1) * (line[start + 7] - '0');
                return (sign == '-' ? -1e-5 : 1e-5) * mantissa * Math.Pow(10, exponent);
            }
            return Refuse(line, start, 8, what);
        }

        private double Refuse(string line, int start, int length, string what)
        {
            Fault ??= $"The {what} \"{line.Substring(start, length).Trim()}\" in element line {line[0]} isn't a valid number";
            return 0;
        }
    }
}
